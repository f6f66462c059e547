-- Lessons: who greets the player in a part of the school that has just opened, and which buttons lead there.
local window = ScriptBind_Window()

-- Somebody speaks in a balloon, page by page.
local function say(who, ...)
  local pages = {}
  for i, words in ipairs({ ... }) do pages[i] = "[fukidashi:][teller:" .. who .. "]" .. words .. "[pr]" end
  Wait(window:GuideDialogTagReplace_(table.concat(pages)))
end

-- Somebody shows a button, or several that lead there one after the other. Who follows is shown the next; any other touch ends it, and the player goes on as they like.
local function show(who, buttons, words)
  Wait(window:GuideDialogTagReplace_("[fukidashi:,stay][teller:" .. who .. "][check:" .. buttons .. "]" .. words .. "[pr]"))
end

local function open(...)
  for _, part in ipairs({ ... }) do window:UnlockUiNow_(part) end
end

-- The evening after the first dungeon.

function guide_name_start()
  Wait(window:GuideDialog_("[fukidashi:][teller:HARUKA][image:Drama_LogBook]日誌に、本名は書きません。\n下で呼ばれると、\n返事をしてしまうから。[pr]"
    .. "[fukidashi:][teller:HARUKA][image:Drama_LogBook]なんと書きましょう？[pr]"))
  Wait(window:UpdatePlayerName_())
  window:SetPlayerTag()
  say("DIVU", "{playerName}、ほか二名。")
  window:ClearTag()
  say("AKARI", "……ほか？")
end

function guide_party_start()
  say("HARUKA", "救急箱、つめなおしました。\nいつでも行けます。")
  say("DIVU", "お知らせします。\nパーティは三人までです。", "お弁当は、ひとつ多めに。")
  window:SendKpiLog_("PARTY_EDIT_FINISH")
  open("PlayerInfo", "MemberList", "TeamEdit", "ItemBag")
  Wait(window:UnlockUi_("MainMenu"))
  say("HOTARU", "ろうそく通りの下が、まっくらでね。\n灯はあたし、火はリリカ。\nあんたたちは、おやつを持ちな。")
  say("RIRIKA", "一つ、助っ人のリリカです。\n二つ、火は出ます。\n三つめは、下で。")
end

-- The school opens, room by room.

function guide_gacha_start()
  open("LoginBonus", "Mission")
  say("ROKU", "点呼です。\n返事をした人に、おにぎり。")
  Wait(window:GetLoginBonus_())
  Wait(window:AddTutorialItem_(2))
  open("Gacha")
  say("TOBI", "名簿を引くと、だれか来ます！\nだれかは、お楽しみです！")
  show("DIVU", "Gacha", "だれが来るかな。\nおなかをすかせた人だと、いいな。")
  -- Friends come first: without them all that follows is of little use.
  Wait(window:WaitMask_("Gacha"))
  window:SendKpiLog_("TUTORIAL_GACHA_END")
end

function guide_shop_start()
  open("Shop", "ItemBag")
  show("POLKA", "Shop", "まいど。\n薬は、いるときには売り切れてます。\nいま、どうぞ。")
end

function guide_strengthing_start()
  Wait(window:AddTutorialItem_(3))
  Wait(window:AddTutorialItem_(4))
  Wait(window:AddTutorialItem_(5))
  open("Strengthing", "EquipmentStrengthing", "CraftOther")
  show("KEEPER", "Craft", "いらない武器は、ばらしておいで。\nいるほうを、きたえてあげる。")
  window:SendKpiLog_("TUTORIAL_ENHANCE_END")
end

function guide_memberstrength_start()
  Wait(window:AddTutorialItem_(6))
  open("MemberStrength")
  show("KEEPER", "MainMenu,Members,MemberStrength", "特訓だね。\n……待った？　工房から走ってきた。")
end

function guide_haken_start()
  open("Haken", "Rescue")
  say("FUUKA", "倒れた人を、むかえに行けます。\nおかえりって、言ってあげて。")
  show("SUZU", "Haken", "ひまな人は、おつかい！")
end

function guide_dungeonevent_start()
  open("DungeonEvent", "WorldMapBanner", "Bingo")
  show("SABURO", "Bingo", "九つ、うめなさい。\nはんこは、おれが押す。")
end

function guide_memberclass_start()
  open("MemberClass", "CraftArms")
  say("KEEPER", "武器も、うちで作れるよ。\n材料だけ、拾っておいで。")
  show("ROKU", "MainMenu,Members,MemberClass", "学びは一段ずつ。\n階段と同じで、ぬれています。")
end

function guide_guild_start()
  open("Guild", "DungeonDifficulty")
  say("HOTARU", "夜は、別の通りだよ。\n灯は、ひとつ多めに。")
  show("TOBI", "Guild", "部を作りました！\n部員は、ぼくです！")
end

function guide_craftarmor_start()
  Wait(window:AddTutorialItem_(7))
  open("CraftArmor", "CraftRing", "EquipmentSkill")
  show("KEEPER", "Craft", "よろいと指輪もね。\n指輪は、★5の子からだよ。")
end

function guide_dungeonbabel_start()
  open("DungeonBabel")
  say("TONSUKE", "また登る？\n降りるほうは、得意なんだろ。")
end

-- After a fall, while the party rests: what would help it, among all else that makes it stronger. The table "hints" tells who hears it, and each once.

function advice_limits_start()
  if window:GetTutorialCondition_(0) then
    show("KEEPER", "MainMenu,Strengthing,MemberLimitBreak", "レベル、止まったね。\n……壁、こわしとく？　すぐ済むよ。")
  else
    show("KEEPER", "MainMenu,Members,MemberStrength", "寝てるあいだに、ほかの子を特訓しよう。\n……待った？")
  end
end

function advice_class_start()
  show("ROKU", "MainMenu,Members,MemberClass", "転ばない学びが、一段あります。\n床は、ぬれたままです。")
end

function advice_workshop_start()
  show("KEEPER", "Craft", "武器、新しくしようか。\n火なら、もう入れてあるよ。")
end

function advice_shop_start()
  show("POLKA", "Shop", "まいど。\n薬は、倒れる前がお買い得です。")
end
