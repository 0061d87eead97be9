; An update removes the former version too: only there the program must go on starting at login.
!macro customUnInstall
  ${ifNot} ${isUpdated}
    DeleteRegValue HKCU "Software\Microsoft\Windows\CurrentVersion\Run" "Korvanta"
  ${endIf}
!macroend
