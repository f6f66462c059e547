/*
 * Steps queued by the constructor empty the player's belongings bit by bit and open the list
 * screens that then have nothing to show. Emptiness comes about in three ways: nothing fits or is
 * owned, a saved filter lets nothing through, or everybody is fully grown. The order matters,
 * because later steps build on what earlier ones gave, cleared or saved. Show opens an address,
 * waits for the screen and looks at it.
 */
using Quorlane.Client;
using Quorlane.Client.Hub;
using Quorlane.Client.Ui.Sorting;
using Quorlane.GameCore;
using Quorlane.GameCore.Data;
using Quorlane.GameCore.Growth;
using Quorlane.Rules;
using static Quorlane.Client.Hub.CharacterSelectMode;
using static Quorlane.Client.Ui.Sorting.SortOption;

namespace Quorlane.TestScenes;

/// <summary>Shows lists of items, recipes and characters that are empty. Each must give a reason.</summary>
sealed class EmptyListsScene : GameScene
{
    const string List = "menu/GroundItemList?mode=", Board = "menu/CharcterSelectBaseBorad?SetSelectMode=";

    static GameCore.Player Owner => EntryPoints.Core.Player;

    public EmptyListsScene()
    {
        Do("read all news", News.Read);
        Do("get some things, and lock them", () =>
        {
            Riches.GiveItems(100);
            foreach (var item in Owner.Items) item.IsLocked = true;
        });
        // The address needs the id of a real weapon, so this relies on the things given before;
        // First throws if no code contains "_ARMS_".
        Show("no crystal that fits", () => $"{List}craft_limitbreak_crystal&xid={Owner.Items.First(item => item.Code.Contains("_ARMS_")).Id}");
        Show("no skill to train", () => $"{List}craft_skill");
        Do("know no recipe", () => Owner.Purse.Recipes.Clear());
        Show("no recipe", () => "menu/CraftSelectSystem?mode=DECORATION");
        Do("look for what nobody has", () =>
        {
            // The filter is on but its list of rarities is empty, so nothing can match it. The
            // sort type is taken per list, because each mode has its own.
            foreach (var list in (Mode[])[Mode.ItemSelect, Mode.CharacterSelect, Mode.ItemCraft_Armor])
                SaveSortOption(list, new() { SortType = GetTypeByMode(list), HasAllRarityFileter = false, RarityFilter = [], FilterEnabled = true });
            // The recipes were cleared above. With one back, the empty armor list is due to the
            // filter and not to a lack of recipes.
            Owner.Purse.Recipes.Add("ARMOR_02_00");
        });
        Show("a filter over things", () => $"{List}default");
        Show("a filter over friends", () => Board + SelectTypeNormal);
        Show("a filter over recipes", () => "menu/CraftSelectSystem?mode=ARMOR");
        Do("lose everything", () =>
        {
            // The saved filters must go first, or the lists below could be empty because of them
            // and not because nothing is owned.
            SavedSortSettings.Clear();
            Engine.KeyValueStore.Shared.Clear();
            // Gear is emptied before the items are removed, so that nobody still wears a thing
            // that is gone.
            foreach (var friend in Owner.Characters) Array.Clear(friend.Gear);
            foreach (var item in Owner.Items.ToArray()) Owner.Items.Remove(item);
        });
        foreach (string mode in (string[])["default", "bag", "craft_strengthening", "craft_awake", "craft_limitbreak"]) Show(mode, () => List + mode);
        Do("have nobody who could grow", () =>
        {
            foreach (var friend in Owner.Characters.ToArray()) Owner.Characters.Replace(Grown(friend with { Code = $"{friend.Code}_awake" }));
        });
        foreach (var mode in (CharacterSelectMode[])[SelectTypeCharcterStrengtheningTarget, SelectTypeCharcterOverLimitTarget, SelectTypeCharcterAwakeTarget])
            Show($"{mode}", () => Board + mode);
        Show("nothing to wear", () => $"{List}equip&target=0?uniqueid={Owner.Characters.First().Id}");
    }

    /// <summary>
    /// The code must already be the awakened one, since the rarity is looked up by it. A species
    /// two below the best rarity gets 2 breaks, and experience is set to that of the highest level
    /// at the best rarity.
    /// </summary>
    static OwnedCharacter Grown(OwnedCharacter friend) => friend with
    {
        Breaks = Rates.BestRarity - GameTables.Shared.Species[friend.Code].Rarity, Rank = (int)PartyStatus.SYNTH_RANK_MAX,
        Experience = Being.ExperienceAt(Strength.MaxLevel(Rates.BestRarity)),
    };

    /// <summary>
    /// The address is a function so that it is built when the step runs, after earlier steps have
    /// changed the items and characters it reads.
    /// </summary>
    void Show(string what, Func<string> address)
    {
        Do($"go to {what}", async () => await GroundMain.SetFrameAndWait(address()));
        Until("it is there", () => !Client.Ui.Dialogs.ScreenLocker.IsLockedOrModal);
        Wait(0.7f);
        Look(what);
    }
}
