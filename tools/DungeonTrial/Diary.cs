/*
 * Turns the account's current state into short lines of text and returns those that no earlier
 * call returned. News lists everything that holds at the moment, and Write filters it through a
 * set of known lines. The wording is thus the identity of an event, and one diary must serve an
 * account throughout.
 */
using Quorlane.GameCore;
using Quorlane.GameCore.Data;
using Quorlane.Records;
using Quorlane.Rules;

namespace Quorlane.DungeonTrial;

/// <summary>Lists each evening what is new since the evening before: what the player has reached, made or received, and what has become possible.</summary>
sealed class Diary(Account account)
{
    readonly HashSet<string> known = [];

    /// <summary>
    /// Add returns false for a line already in the set, which also merges duplicates within one
    /// evening, such as two copies of a friend. The first call returns the whole starting state.
    /// </summary>
    public string[] Write() => [.. News.Where(known.Add)];

    IEnumerable<string> News
    {
        get
        {
            var player = account.Player;
            foreach (var dungeon in GameTables.Shared.Dungeons.Where(dungeon => dungeon.Data()!.TutorialMode == 0))
            {
                bool isHard = dungeon.Data()!.DifficultyNumber > 0;
                if (player.Progress.HasCleared(dungeon.Data()!)) yield return $"through {dungeon.Name}";
                else if (isHard && account.Stars.IsOpen(dungeon)) yield return $"{dungeon.Name} opens";
                if (dungeon.Stars.Length > 0 && account.Stars.HasAll(dungeon)) yield return $"★★★ {dungeon.Name}";
            }
            foreach (var friend in player.Characters.Select(player.AdventurerOf).OfType<Adventurer>())
            {
                yield return $"{friend.Species.Name}{(friend.Species.Code.EndsWith("_awake") ? " awakens" : " joins")}";
                // The rarity is part of the text, so a further break that raises it gives a new
                // line.
                if (friend.Character.Breaks > 0) yield return $"{friend.Species.Name} reaches {friend.Rarity} stars";
            }
            foreach (var gear in player.Items.Select(item => GameTables.Shared.Items[item.Code]).Where(type => type.IsEquipment)) yield return $"first {gear.Name}";
            // A material that is used up can stay in the list with a count of 0.
            foreach (var (material, count) in player.Purse.Materials)
                if (count > 0) yield return $"first {GameTables.Shared.Items[material].Name}";
            foreach (string recipe in player.Purse.Recipes) yield return $"recipe for {GameTables.Shared.Items[recipe].Name}";
            foreach (string title in player.Purse.Titles) yield return $"title {title}";
            foreach (var node in MasterTables.Shared.Rows<xd.ClassLevel.DataInfo>())
                if ((player.Progress.ClassLevels[node.classIndex] >> node.GetBitIndex() & 1) != 0)
                    yield return $"lesson {MasterTables.Shared.Of<xd.ClassLevel.DataInfo>().CodeOf(node.index)}";
            var playerLevel = PlayerLevels.At(player.Purse.Experience);
            yield return $"stamina {playerLevel.Stamina}";
            yield return $"room for {playerLevel.ItemBagUsefulSize} things in the bag";
            yield return $"shelf {Market.ShelfFor(account.HomeLevel)}";
        }
    }
}
