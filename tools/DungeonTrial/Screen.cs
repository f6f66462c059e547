/*
 * Turns the current state of a run into text that a console can print. Draw goes through the floor
 * row by row and asks SignOf for the sign of each cell that may be shown, then adds a line for
 * each party member. Nothing is kept between calls and the run is only read.
 */
using System.Text;
using Quorlane.Rules;

namespace Quorlane.DungeonTrial;

/// <summary>Draws a dungeon floor as text, with two columns for each cell, and the state of the party below it.</summary>
static class Screen
{
    public static string Draw(Run run)
    {
        // Show the whole floor when the run is over.
        bool showsAll = run.Ending != null;
        var floor = run.Floor;
        var text = new StringBuilder();
        for (int y = 0; y < floor.Ground.Height; y++)
        {
            var line = new StringBuilder();
            // Unknown cells are left blank before SignOf is asked, so neither beings nor items
            // give them away.
            for (int x = 0; x < floor.Ground.Width; x++) line.Append(showsAll || floor.IsKnown(new(x, y)) ? SignOf(run, new(x, y), showsAll) : "  ");
            text.AppendLine(line.ToString().TrimEnd());
        }
        foreach (var member in run.Party.Members)
        {
            string statuses = string.Join(' ', member.Statuses.Select(borne => borne.Status.Name));
            text.Append(member == run.Party.Leader ? "▶" : "  ").Append($"{member.Species.Name} Lv{member.Level} ")
                .AppendLine($"HP{member.Hp}/{member.MaxHp} SP{member.Sp} 満腹{member.Belly} {statuses}");
        }
        return text.ToString();
    }

    /// <summary>
    /// The first match wins: a being hides the item under it, and an item hides the ground.
    /// </summary>
    static string SignOf(Run run, Cell cell, bool showsAll)
    {
        var floor = run.Floor;
        // A being on a known cell that the leader can't see now is passed over, and the cell shows
        // its item or ground instead.
        if (floor.BeingAt(cell) is { } being && (showsAll || floor.Sees(run.Party.Leader.At, cell)))
        {
            bool isLeader = being.Side == Side.Party && being == run.Party.Leader;
            if (isLeader) return "＠";
            // Friends and monsters alike appear as the first character of their name, which
            // therefore must not be empty.
            return being.Side == Side.Bystanders ? "店" : being.Species.Name[..1];
        }
        // An unseen item, such as a hidden trap, looks like plain ground until the run is over.
        if (floor.ItemAt(cell) is { } item && (showsAll || item.IsSeen))
            return item.Type.Kind switch
            {
                ItemKind.Trap => "罠", ItemKind.Chest => "箱", ItemKind.Ore => "鉱", ItemKind.Door => "扉", ItemKind.Gloom => "弁",
                ItemKind.Stairs => "＞", ItemKind.Exit => "出", ItemKind.Portal => "門", ItemKind.Money => "＄",
                ItemKind.Potion => "！", ItemKind.Scroll => "？",
                ItemKind.Wand => "／", ItemKind.Food or ItemKind.Meat => "食", ItemKind.Stone => "＊", _ => "品",
            };
        return floor.Ground[cell] switch { Tile.Wall => "██", Tile.Room => "・", Tile.Water => "～", _ => "░░" };
    }
}
