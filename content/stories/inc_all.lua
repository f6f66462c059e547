-- What all scenes share.
local window = ScriptBind_Window()

-- Shows a page of the help.
function ReadPage(title, text)
  Wait(window:CommonDialog_(title .. "\n" .. text))
end
