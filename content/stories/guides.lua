-- Lessons: who greets the player in a part of the school that has just opened, and which buttons lead there.
local window = ScriptBind_Window()

-- Somebody speaks in a balloon, page by page. The last page can point at a button.
local function say(who, button, ...)
  local pages = { ... }
  for i, words in ipairs(pages) do
    local mark = i == #pages and button and "[mask:" .. button .. "]" or ""
    pages[i] = "[fukidashi:][teller:" .. who .. "]" .. mark .. words .. "[pr]"
  end
  Wait(window:GuideDialogTagReplace_(table.concat(pages)))
end

-- The player presses these buttons one after the other.
local function lead(...)
  for _, button in ipairs({ ... }) do Wait(window:WaitMask_(button)) end
end

local function open(...)
  for _, part in ipairs({ ... }) do window:UnlockUiNow_(part) end
end

-- The evening after the first dungeon.

function guide_name_start()
  Wait(window:GuideDialog_("[fukidashi:-200][teller:HARUKA][image:Drama_LogBook]日誌に、本名は書きません。\n下で呼ばれると、\n返事をしてしまうから。[pr]"
    .. "[fukidashi:-200][teller:HARUKA][image:Drama_LogBook]なんと書きましょう？[pr]"))
  Wait(window:UpdatePlayerName_())
  window:SetPlayerTag()
  say("DIVU", nil, "{playerName}、ほか二名。")
  window:ClearTag()
  say("AKARI", nil, "……ほか？")
end

function guide_party_start()
  say("HARUKA", nil, "救急箱、つめなおしました。\nいつでも行けます。")
  say("DIVU", nil, "お知らせします。\nパーティは三人までです。", "お弁当は、ひとつ多めに。")
  window:SendKpiLog_("PARTY_EDIT_FINISH")
  open("PlayerInfo", "MemberList", "TeamEdit", "ItemBag")
  Wait(window:UnlockUi_("MainMenu"))
  say("HOTARU", nil, "ろうそく通りの下が、まっくらでね。\n灯はあたし、火はリリカ。\nあんたたちは、おやつを持ちな。")
  say("RIRIKA", nil, "一つ、助っ人のリリカです。\n二つ、火は出ます。\n三つめは、下で。")
end

-- The school opens, room by room.

function guide_gacha_start()
  open("LoginBonus", "Mission")
  say("ROKU", nil, "点呼です。\n返事をした人に、おにぎり。")
  Wait(window:GetLoginBonus_())
  Wait(window:AddTutorialItem_(2))
  open("Gacha")
  say("TOBI", nil, "名簿を引くと、だれか来ます！\nだれかは、お楽しみです！")
  say("DIVU", "Gacha", "だれが来るかな。\nおなかをすかせた人だと、いいな。")
  lead("Gacha")
  window:SendKpiLog_("TUTORIAL_GACHA_END")
end

function guide_shop_start()
  open("Shop", "ItemBag")
  say("POLKA", "Shop", "まいど。\n薬は、いるときには売り切れてます。\nいま、どうぞ。")
  lead("Shop")
end

function guide_strengthing_start()
  Wait(window:AddTutorialItem_(3))
  Wait(window:AddTutorialItem_(4))
  Wait(window:AddTutorialItem_(5))
  open("Strengthing", "EquipmentStrengthing", "CraftOther")
  say("KEEPER", "Craft", "いらない武器は、ばらしておいで。\nいるほうを、きたえてあげる。")
  lead("Craft")
  window:SendKpiLog_("TUTORIAL_ENHANCE_END")
end

function guide_memberstrength_start()
  Wait(window:AddTutorialItem_(6))
  open("MemberStrength")
  say("KEEPER", "MainMenu", "特訓だね。\n……待った？　工房から走ってきた。")
  lead("MainMenu", "Members", "MemberStrength")
end

function guide_haken_start()
  open("Haken", "Rescue")
  say("FUUKA", nil, "倒れた人を、むかえに行けます。\nおかえりって、言ってあげて。")
  say("SUZU", "Haken", "ひまな人は、おつかい！")
  lead("Haken")
end

function guide_dungeonevent_start()
  open("DungeonEvent", "WorldMapBanner", "Bingo")
  say("SABURO", "Bingo", "九つ、うめなさい。\nはんこは、おれが押す。")
  lead("Bingo")
end

function guide_memberclass_start()
  open("MemberClass", "CraftArms")
  say("KEEPER", nil, "武器も、うちで作れるよ。\n材料だけ、拾っておいで。")
  say("ROKU", "MainMenu", "学びは一段ずつ。\n階段と同じで、ぬれています。")
  lead("MainMenu", "Members", "MemberClass")
end

function guide_guild_start()
  open("Guild", "DungeonDifficulty")
  say("HOTARU", nil, "夜は、別の通りだよ。\n灯は、ひとつ多めに。")
  say("TOBI", "Guild", "部を作りました！\n部員は、ぼくです！")
  lead("Guild")
end

function guide_craftarmor_start()
  Wait(window:AddTutorialItem_(7))
  open("CraftArmor", "CraftRing", "EquipmentSkill")
  say("KEEPER", "Craft", "よろいと指輪もね。\n……待った？")
  lead("Craft")
end

function guide_dungeonbabel_start()
  open("DungeonBabel")
  say("TONSUKE", nil, "また登る？\n降りるほうは、得意なんだろ。")
end

-- After a fall, while the party rests: what would help it, among all else that makes it stronger. The table "hints" tells who hears it, and each once.
local function advise(who, button, words)
  Wait(window:SetFrame_("menu/School/SchoolLeftWindow"))
  say(who, button, words)
  lead(button)
end

function advice_limits_start()
  if window:GetTutorialCondition_(0) then
    advise("KEEPER", "MemberLimitBreak", "レベル、止まったね。\n……壁、こわしとく？　すぐ済むよ。")
  else
    advise("KEEPER", "MemberStrength", "寝てるあいだに、ほかの子を特訓しよう。\n……待った？")
  end
end

function advice_class_start()
  advise("ROKU", "MemberClass", "転ばない学びが、一段あります。\n床は、ぬれたままです。")
end

function advice_workshop_start()
  advise("KEEPER", "CraftArms", "武器、新しくしようか。\n火なら、もう入れてあるよ。")
end

function advice_shop_start()
  say("POLKA", "MainMenu", "まいど。\n薬は、倒れる前がお買い得です。")
  lead("MainMenu", "MenuShop")
end
