/*
 * Fills a grid with one thumbnail for each way a reward can be described, so that all of them can
 * be compared in one picture. Open looks up the keys in the master tables and calls Add for each
 * case, which creates an icon and lets a small function set its properties. The grid must be shown
 * before the first Add, as the icons are placed in it. The constructor adds a single check over
 * all icons, which reads the canvas only when it runs.
 */
using Quorlane.Client.Ui.Thumbnails;
using Quorlane.Engine;
using Quorlane.GameCore.Data;

namespace Quorlane.TestScenes;

/// <summary>Shows all kinds of rewards that a player can get.</summary>
sealed class RewardThumbnailScene : PlayerScene
{
    protected override void Open()
    {
        base.Open();
        ShowGrid("ごほうび");
        uint sword = Key<dg.item.Index>("FIGHTER_ARMS_03_00"), potion = Key<dg.item.Index>("POTION_HEAL_1"), sen = Key<dg.creature.Index>("sen");
        // No particular title is needed, so the first row of the table serves. The table must not
        // be empty, or First throws.
        uint title = MasterTables.Shared.Rows<xd.XTitle.DataInfo>().First().index;
        Add("Potion", icon => icon.Reward = new() { itemIndex = potion, itemCount = 5 });
        Add("Sword", icon => icon.Reward = new() { itemIndex = sword });
        Add("Character", icon => icon.Reward = new() { creatureIndex = sen, creatureLevel = 10, creatureCount = 1 });
        // The recipe uses the key of the sword itself: the field that holds the key, not the key,
        // makes it a recipe.
        Add("Recipe", icon => icon.Reward = new() { recipeIndex = sword });
        Add("Vestrel", icon => icon.Reward = new() { magicCount = 50 });
        Add("Title", icon => icon.Gift = new() { xtitleIndex = (int)title });
        Add("Money", icon => icon.Gift = new() { vellin = 500 });
        Add("GuildPoint", icon => icon.Gift = new() { guildPoint = 30 });
        Add("EventPoint", icon => icon.Gift = new() { guildEventPoint = 120 });
        Add("Given", icon => icon.Gift = new() { creatureIndex = sen, creatureLevel = 1, creatureCount = 2 });
        Add("Named", icon => { icon.ShowName = true; icon.ShowNumberYellow = true; icon.Reward = new() { itemIndex = potion, itemCount = 12 }; });
        Add("Amount", icon => { icon.ShowName = true; icon.ShowNumberYellow = true; icon.Vestrel = 300; });
        Add("Taken", icon => { icon.ShowDisable = true; icon.Reward = new() { itemIndex = potion, itemCount = 3 }; });
        Add("CharacterTaken", icon => { icon.ShowDisable = true; icon.Reward = new() { creatureIndex = sen, creatureCount = 1 }; });
        Add("VestrelTaken", icon => { icon.ShowDisable = true; icon.Vestrel = 10; });
        Add("Chained", icon => { icon.ShowUnreleasableImage = true; icon.Reward = new() { itemIndex = potion }; });
        // A reward with no field set is the empty case, in which the icon has nothing to show.
        Add("Nothing", icon => icon.Reward = new());
    }

    /// <summary>
    /// At most one child may be active, not exactly one, so that an icon without a reward passes
    /// too. Two active children would mean that pictures of different kinds lie over each other.
    /// </summary>
    public RewardThumbnailScene() =>
        Check("one icon shows at a time", () => Canvas.GetBelow<RewardThumbnail>().All(icon => icon.Object.Children.Count(child => child.Active) <= 1));

    /// <summary>
    /// The component is attached to an object in the grid before fill runs, so the setters work on
    /// an icon that already has its place. The name only labels the object.
    /// </summary>
    void Add(string name, Action<RewardThumbnail> fill) => fill(new SceneObject(name, Canvas.Find("Grid")!).Add<RewardThumbnail>());

    static uint Key<T>(string code) => MasterTables.Shared.Key<T>(code);
}
