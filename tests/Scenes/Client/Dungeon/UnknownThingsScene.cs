/*
 * Puts unidentified items in three places and takes a picture of each: under the leader's next
 * step, on a cell ahead, and in the bag. Unknown supplies the item types, read from the tables and
 * filtered by what the current run has identified. The bag part repeats for potions, scrolls and
 * wands, and closes the bag each time so that the next round can open it again.
 */
using Quorlane.Client;
using Quorlane.GameCore;
using Quorlane.Rules;

namespace Quorlane.TestScenes;

/// <summary>Shows items that the party has not identified yet: in the bag, just found, and on the floor in front of the leader.</summary>
sealed class UnknownThingsScene : GameScene
{
    const string Card = "ItemDialog/Card/";

    public UnknownThingsScene()
    {
        Do("enter a dungeon with secrets", () => FirstDungeon.Enter("D11003", 1, _ => true));
        Until("its floor is there", () => GameData.Instance.dungeon is { IsFloorPlayable_: true });
        Wait(2);
        Do("find something", () =>
        {
            // The step must be allowed and its cell able to hold an item, because the potion is
            // laid there before the leader walks onto it. First throws if no direction fits.
            var way = Directions.All.First(way => Run.Check(new(Act.Step, Facing: way)) == Refusal.None && Run.Floor.CanHoldItem(Run.Party.Leader.At.Step(way)));
            Run.Place(Run.NewItem(Unknown(ItemKind.Potion)[0]), Run.Party.Leader.At.Step(way));
            EntryPoints.Core.Runs.Play!.Do(new(Act.Step, Facing: way));
        });
        Wait(0.7f);
        Look("found");
        Do("lay something ahead", () =>
        {
            // Only a free neighbouring cell will do, since the leader then turns towards it
            // without moving.
            var ahead = Run.Floor.FindNear(Run.Party.Leader.At, cell => cell.StepsTo(Run.Party.Leader.At) == 1 && Run.Floor.CanHoldItem(cell) && Run.Floor.BeingAt(cell) == null)!.Value;
            Run.Place(Run.NewItem(Unknown(ItemKind.Scroll)[0]), ahead);
            Run.Floor.ItemAt(ahead)!.IsSeen = true;
            EntryPoints.Core.Runs.Play!.Do(new(Act.Face, Facing: Run.Party.Leader.At.DirectionTo(ahead)));
        });
        Wait(1);
        Look("ahead");
        foreach (var kind in new[] { ItemKind.Potion, ItemKind.Scroll, ItemKind.Wand })
        {
            Do($"carry each {kind}", () =>
            {
                // Loops over a copy, because Take changes the bag. Each stack goes whole, so the
                // bag then holds one kind only.
                foreach (var old in Run.Bag.Items.ToArray()) Run.Bag.Take(old, old.Count, Run);
                foreach (var type in Unknown(kind)) Run.Bag.Add(Run.NewItem(type));
            });
            Tap("UIFooter/ManualButtons/Item/Button");
            Until("the bag is open", () => GameData.Instance.dungeon is { isOpenItemMenu_: true, itemList_.Panel.IsMoving: false });
            Check("nothing is given away", () => Find(Card + "ItemExplain/Info").Get<Engine.Label>()!.Text == Words.Of(MESSAGE_MD_DUNGEON.ITEM_UNKNOWN_INFO));
            Look($"{kind}");
            Tap(Card + "Commands/Button(Back)");
            Until("it is closed", () => !GameData.Instance.dungeon!.itemList_.Object.Active);
            Wait(0.1f);
        }
    }

    static Run Run => EntryPoints.Core.Runs.Play!.Run;
    /// <summary>
    /// Asks the run at every call, so a type identified in the meantime drops out.
    /// </summary>
    static ItemType[] Unknown(ItemKind kind) => [.. GameTables.Shared.Items.Where(type => type.Kind == kind && !Run.Guises.IsIdentified(type))];
}
