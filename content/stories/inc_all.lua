-- What all scenes share.
local window, sound = ScriptBind_Window(), ScriptBind_Sound()

-- Shows a page of the help.
function ReadPage(title, text)
  Wait(window:CommonDialog_(title .. "\n" .. text))
end

-- The following serves stories that are written as pages.

-- Waits for what the scene needs, and tells how many windows and pictures the player will pass.
function PreparePage(entries)
  -- Below ground the game would colour all places.
  ScriptBind_BgObj(""):SetBgFilterColor(0)
  ScriptBind_System():SetSectionCount(entries)
  Wait(ScriptBind_System():AllLoadWait_())
end

function OpenPage() Wait(ScriptBind_Screen():FadeInTop_(TimeSec(0.5), true)) end
function ClosePage() Wait(window:CloseMessage_(0)) end

-- Waits until the player has read on. Nobody who speaks again stands beside themselves.
local function ReadOn(next)
  Wait(window:SetNextAppearInfo_(next, "", ""))
  Wait(window:CloseMessage_(0))
end

-- What is said stands where something would be told, and then gives way to it.
local isSaid = false

local function Begin(who, voice)
  isSaid = true
  if voice then sound:TalkVoice(SymSound(voice)) end
  window:BeginTalk(SymActor(who), 0)
end

-- Somebody says something, and is seen beside the words. The face also tells how the picture moves.
function Say(who, voice, face, text)
  ReadOn(who)
  Begin(who, voice)
  window:SetTalkerPosition(SymActor(who), 2)
  local picture = ScriptBind_CharaObj(who)
  picture:AppearTo(Vector2(0, 0), Curve(0.2), CharaAppearType.FALL_DOWN, WindowAppearType.RISE_UP)
  picture:ChangeFaceType(face)
  if face ~= "" then picture:StartFaceShake(face) end
  Wait(window:Talk_(text))
end

-- A voice whom nobody sees.
function Hear(who, voice, text)
  ReadOn("")
  Begin(who, voice)
  Wait(window:Talk_(text))
end

function Tell(text)
  ReadOn("")
  if isSaid then Wait(window:WipeMessage_(0)) end
  isSaid = false
  Wait(window:TalkNarration_(TimeSec(0.3), TimeSec(0.3), text))
end

-- Music that falls silent comes back as loud as it was.
local loudness = 0.5

function PlayMusic(name, volume)
  loudness = volume
  sound:PlayBgm(SymSound(name), Volume(volume))
end

function FadeMusic(part) sound:VolumeBgm(Volume(loudness * part), TimeSec(0.5)) end
