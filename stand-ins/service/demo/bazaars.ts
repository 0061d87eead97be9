/*
 * Creates four bazaars whose scenes were queued at different times, then places tenants in the
 * first one. The marketplace module is imported for its effects alone, before this seed is
 * registered.
 */
import { minutesAgo } from '../days'
import { feature } from '../feature'
import { sceneViewerPlaces } from '../features/bazaars/administration'
import { bazaars, mapPlaces } from '../features/bazaars/bazaars'
import { queueScene } from '../features/bazaars/scenes'
import { tenants } from '../people'
import './marketplace'

/** A scene in each state of its conversion, and one with a shop behind every door. */
feature({
  seed({ service }) {
    const add = (name: string, slug: string, city: string, district: string, minutes?: number, file = 'tarama.ply') => {
      const bazaar = bazaars(service).add({ name, slug, city, district })
      if (minutes === undefined) return bazaar
      queueScene(bazaar, `https://files.korvanta.example/scenes/${slug}/${file}`)
      // Queueing comes first, then its time is set back: 9000 minutes are 6.25 days, 1.2 minutes
      // are 72 seconds.
      return Object.assign(bazaar, { sceneQueuedAt: minutesAgo(minutes) })
    }
    const copper = add('Bakırcılar Çarşısı', 'bakircilar-carsisi', 'Gaziantep', 'Şahinbey', 9000)
    add('Arasta', 'arasta', 'Edirne', 'Merkez', 0)
    add('Kızlarağası Hanı', 'kizlaragasi-hani', 'İzmir', 'Konak', 1.2)
    add('Uzun Çarşı', 'uzun-carsi', 'Hatay', 'Antakya', 500, 'bozuk.ply')
    // Tenants that already have a bazaar keep it. The list is complete before the next loop
    // assigns any.
    const sellers = tenants(service).all.filter(tenant => !mapPlaces(tenant).single.bazaarId)
    for (const seller of sellers) mapPlaces(seller).single.bazaarId = copper.id
    // Twelve doors in two facing rows, with x from -9 to 7.5. Index 3 gets x -4.5 and z -3. With
    // fewer than twelve sellers, they repeat in turn.
    for (let index = 0; index < 12; index++)
      sceneViewerPlaces(service, copper.id, sellers[index % sellers.length]?.id ?? '', {
        label: `Dükkân ${index + 1}`,
        positionX: -9 + index * 1.5,
        positionZ: index % 2 === 0 ? 3 : -3,
      })
  },
})
