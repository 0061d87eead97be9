; An update also uninstalls the former version, but must not switch off start at login.
!macro customUnInstall
  ${ifNot} ${isUpdated}
    DeleteRegValue HKCU "Software\Microsoft\Windows\CurrentVersion\Run" "Korvanta"
    ; Kept, these preferences would take the deleted value for the user's wish if the program is installed again.
    Delete "$APPDATA\Korvanta\desktop-prefs.json"
  ${endIf}
!macroend
