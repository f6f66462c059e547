/*
 * Turns each choice the game core asks for into a list in one shared dialog and sends the pick
 * back through GameData. Requests for items, skills and doreo are flags polled by
 * OpenRequestedMenus, while target requests arrive as callbacks. Each opener reads its record slot
 * by slot, skips unused slots, and builds choices whose actions capture the ids to answer with.
 * Picks go through Decide, which closes the dialog and then answers. Keep and Switch only change a
 * mark and build the same menu again, so the question stays open.
 */
using Quorlane.Client.Items;
using Quorlane.Client.Ui.Widgets;
using static Quorlane.Records.KorvoConst;
using static Quorlane.Records.KorvoItemMenuParameterConstant;
using static Quorlane.Records.MESSAGE_MD_DUNGEON;

namespace Quorlane.Client.Dungeon;

// The menus that the game core asks for. It waits for exactly one answer to each.
public sealed partial class DungeonMain
{
    /// <summary>
    /// Use modes that change only the caption of the use button. The answer sent is still
    /// MethodIndex_ItemUse.
    /// </summary>
    const byte Eat = 7, Swing = 8;

    /// <summary>What can be done with a thing, in the order of the buttons.</summary>
    static readonly (uint Method, MESSAGE_MD_DUNGEON Caption)[] itemCommands =
    [
        (MethodIndex_ItemUse, ITEM_COMMAND_USE), (MethodIndex_Kaidan, ITEM_COMMAND_STAIR), (MethodIndex_Portal, ITEM_COMMAND_PORTAL),
        (MethodIndex_StepWana, ITEM_COMMAND_STEPTRAP), (MethodIndex_PickupFoot, ITEM_COMMAND_PICKUP), (MethodIndex_Throw, ITEM_COMMAND_THROW),
        (MethodIndex_Place, ITEM_COMMAND_PUTOFF), (MethodIndex_Exchange, ITEM_COMMAND_EXCHANGE),
    ];

    /// <summary>
    /// XIDs ticked so far while several may be chosen. They have to outlive the dialog's contents,
    /// because each tick builds the list anew.
    /// </summary>
    readonly HashSet<uint> materials = [];

    public DungeonChoiceDialog choiceDialog_ { get; set; } = null!;

    void OpenRequestedMenus()
    {
        var data = GameData.Instance;
        if (data.IsNeedOpenItemMenu())
        {
            // Clear the flag before acting on it, or the next poll would open the same menu again.
            data.SetOpenItemMenu(false);
            if (!TakeWay(data.itemData_)) OpenItemMenu();
        }
        if (data.IsNeedOpenSkillMenu())
        {
            data.SetOpenSkillMenu(false);
            OpenSkillMenu();
        }
        if (data.IsNeedOpenDoreoMenu())
        {
            data.SetOpenDoreoMenu(false);
            // Clear here and not in OpenDoreoMenu, because Switch calls that method after each
            // tick and would lose the picks.
            materials.Clear();
            OpenDoreoMenu();
        }
    }

    public void OnOpenPartyTargetSelectMenu(KorvoSelectPartyTargetMenuParameter param, uint itemXID) => OpenTargetMenu(param);
    public void OnOpenPartyTargetSelectSkillMenu(KorvoSelectPartyTargetMenuParameter param, uint skillIndex) => OpenTargetMenu(param);

    /// <summary>Who asks for what lies underfoot and stands on stairs wants to take them.</summary>
    static bool TakeWay(KorvoItemMenuParameter bag)
    {
        uint way = bag.footItemMethod & (MethodIndex_Kaidan | MethodIndex_Portal);
        // Needs three things: something underfoot, a stairs or portal bit, and the use bit. With
        // the use and Kaidan bits set, way is Kaidan alone and is answered without a dialog.
        // Without the use bit the normal menu opens, where the stairs are one of the buttons.
        if (bag.footFlag == 0 || way == 0 || (bag.footItemMethod & MethodIndex_ItemUse) == 0) return false;
        GameData.AnswerItemMenu(way, bag.footItemXID);
        return true;
    }

    void OpenItemMenu()
    {
        var bag = GameData.Instance.itemData_;
        var choices = new List<DungeonChoice>();
        if (bag.footFlag != 0)
        {
            string name = Words.Of(ITEM_UNDERFOOT) + GameData.KorvoCharToString(bag.footItemName);
            (string, Action)[] acts = [.. CommandsFor(bag.footItemXID, bag.footItemMethod, (byte)bag.footItemUseMode)];
            // What lies underfoot comes first and gets no lock button, since Keep works on a slot
            // of the bag.
            choices.Add(DescribeItem(name, bag.footItemIndex, bag.footItemCount, bag.footItemLevel, bag.footItemPrice) with { Acts = acts });
        }
        for (int i = 0; i < KorvoItemMenuParameter.IC; i++)
        {
            // An XID of 0 marks an empty slot. Go on instead of stopping, so that items after a
            // gap are still listed.
            if (bag.itemXID[i] == 0) continue;
            // The lambda below needs its own copy: a for loop has a single i, which would equal IC
            // by the time the button is pressed.
            int place = i;
            bool isKept = (bag.itemFlag[i] & ItemFlag.NoUseAutoFlag) != 0;
            string name = KorvoV8.GetStringByKorvoCharArray(bag.itemName, i);
            (string, Action) keep = (Words.Of(isKept ? ITEM_LOCK_OFF : ITEM_LOCK_ON), () => Keep(place));
            choices.Add(DescribeItem(name, bag.itemIndex[i], bag.itemCount[i], bag.itemLevel[i], bag.itemPrice[i]) with
            {
                IsChosen = isKept, Acts = [.. CommandsFor(bag.itemXID[i], bag.itemMethod[i], bag.itemUseMode[i]), keep],
            });
        }
        Open(Words.Of(ITEM_MENU_TITLE), choices, () => GameData.AnswerItemMenu(MethodIndex_Cancel, 0), sort: () => GameData.AnswerItemMenu(MethodIndex_Sort, 0));
    }

    /// <summary>
    /// Yields a button for each bit set in allowed, in the order of itemCommands and not of the
    /// bits.
    /// </summary>
    IEnumerable<(string, Action)> CommandsFor(uint item, uint allowed, byte useMode)
    {
        foreach (var (method, caption) in itemCommands)
        {
            if ((allowed & method) == 0) continue;
            // With use mode 7 the use button reads as eating, but a throw button for the same item
            // keeps its own caption.
            var word = method == MethodIndex_ItemUse ? useMode switch { Eat => ITEM_COMMAND_EAT, Swing => ITEM_COMMAND_SWING, _ => caption } : caption;
            yield return (Words.Of(word), () => Decide(() => GameData.AnswerItemMenu(method, item)));
        }
    }

    void Keep(int place)
    {
        var bag = GameData.Instance.itemData_;
        // Flip the bit in the local record too, because OpenItemMenu reads it from there to draw
        // the mark and the caption.
        bag.itemFlag[place] ^= ItemFlag.NoUseAutoFlag;
        bool isKept = (bag.itemFlag[place] & ItemFlag.NoUseAutoFlag) != 0;
        PlaySe(isKept ? "SE_SYS_ITEM_LOCK_ON" : "SE_SYS_ITEM_LOCK_OFF");
        GameData.KeepItem(bag.itemXID[place], isKept);
        OpenItemMenu();
    }

    void OpenSkillMenu()
    {
        var skills = GameData.Instance.skillData_;
        var choices = new List<DungeonChoice>();
        for (int i = 0; i < KorvoSkillShotMenuParameter.LC; i++)
        {
            // Skips empty slots, and declares index anew in each pass so that each button keeps
            // its own skill.
            if (skills.skillIndex[i] is not (> 0 and var index)) continue;
            int cost = GameData.Instance.GetSkillDataInfo((dg.skill.Index)index).UseTp;
            (string, Action) use = (Words.Of(ITEM_COMMAND_USE), () => Decide(() => GameData.AnswerSkillMenu(SkillShotMenuResultCode.Shot, index)));
            // A skill that can't be used now is still listed with its cost and text, but has no
            // button.
            choices.Add(new(KorvoV8.GetStringByKorvoCharArray(skills.skillName, i), $"SP {cost}",
                GameData.Instance.GetSkillExplanationText((dg.skill.Index)index), skills.shotEnable[i] != 0 ? [use] : []) { Skill = (dg.skill.Index)index });
        }
        Open(Words.Of(SKILL_MENU_TITLE), choices, () => GameData.AnswerSkillMenu(SkillShotMenuResultCode.Cancel, 0));
    }

    /// <summary>Something is for one of several things, or for some of them.</summary>
    void OpenDoreoMenu()
    {
        var question = GameData.Instance.doreoData_;
        bool takesSeveral = question.SelectMode == DoreoMenuSelectMode.MultiCrystal;
        var choices = new List<DungeonChoice>();
        for (int i = 0; i < KorvoDoreoMenuParameter.IC; i++)
        {
            if (question.itemXID[i] is not (> 0 and var item)) continue;
            var acts = new List<(string, Action)>();
            // With nothing ticked, each item offers only to be added. After one tick, that item
            // offers to be left out, and all items also offer to decide, which sends the whole
            // set. So an empty answer comes only from cancelling.
            if (takesSeveral) acts.Add((Words.Of(materials.Contains(item) ? ITEM_COMMAND_LEAVE_OUT : ITEM_COMMAND_ADD), () => Switch(item)));
            if (!takesSeveral) acts.Add((Words.Of(ITEM_COMMAND_DECIDE), () => Decide(() => GameData.AnswerDoreoMenu([item]))));
            else if (materials.Count > 0) acts.Add((Words.Of(ITEM_COMMAND_DECIDE), () => Decide(() => GameData.AnswerDoreoMenu([.. materials]))));
            string name = KorvoV8.GetStringByKorvoCharArray(question.itemName, i);
            choices.Add(DescribeItem(name, question.itemIndex[i], question.itemCount[i], question.itemLevel[i], 0)
                with { IsChosen = materials.Contains(item), Acts = [.. acts] });
        }
        Open(Words.Of(takesSeveral ? ITEM_MESSAGE_INFO_SOZAI : ITEM_MESSAGE_INFO_DOREO), choices, () => GameData.AnswerDoreoMenu([]));
    }

    void Switch(uint material)
    {
        // Add returns false if the material is already in the set, so a second press takes it out.
        if (!materials.Add(material)) materials.Remove(material);
        OpenDoreoMenu();
    }

    void OpenTargetMenu(KorvoSelectPartyTargetMenuParameter question)
    {
        var view = GameData.Instance.viewData_;
        var choices = new List<DungeonChoice>();
        for (int i = 0; i < KorvoSelectPartyTargetMenuParameter.MP; i++)
        {
            if (question.selectFlag[i] == 0) continue;
            uint member = question.partyXID[i];
            // The HP values come from another record, so slot i must mean the same member in both.
            choices.Add(new(KorvoV8.GetStringByKorvoCharArray(question.partyName, i), $"HP {view.hp[i]}/{view.maxhp[i]}", "",
                (Words.Of(ITEM_COMMAND_DECIDE), () => Decide(() => GameData.AnswerTarget(member))))
            {
                Picture = DungeonStatusManager.FaceOf(question.partyIndex[i]),
            });
        }
        Open(Words.Of(ITEM_MESSAGE_INFO_DARENI), choices, () => GameData.AnswerTarget(0));
    }

    void Open(string title, IReadOnlyList<DungeonChoice> choices, Action cancel, Action? sort = null)
    {
        ResetTouchedEvent(false);
        choiceDialog_.Open(title, choices, cancel, sort);
    }

    void Decide(Action answer)
    {
        // Close first. The dialog is shared, so closing after the answer could shut a menu opened
        // in response to it.
        choiceDialog_.Close();
        answer();
    }

    static DungeonChoice DescribeItem(string name, uint index, int count, int level, int price)
    {
        var item = new Item();
        item.ReadBaseParameterByIndex((int)index);
        // Only one detail fits, with price before count before level. Price 0, count 3, level 2
        // gives "×3", and with count 1 it gives "+2". The doreo menu passes price 0 and so never
        // shows one.
        string detail = price > 0 ? Words.Of(ITEM_PRICE, ("n", price)) : count > 1 ? $"×{count}" : level > 0 ? $"+{level}" : "";
        string info = GameData.Instance.GetItemExplanationString((dg.item.Index)index);
        return new(name, detail, info) { Picture = IconManager.GetItemIcon(item.IconImage) };
    }
}
