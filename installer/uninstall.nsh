; An update also uninstalls the former version, but must not switch off start at login.
!macro customUnInstall
  ${ifNot} ${isUpdated}
    DeleteRegValue HKCU "Software\Microsoft\Windows\CurrentVersion\Run" "Korvanta"
  ${endIf}
!macroend
