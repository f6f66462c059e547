using Quorlane.Rules;
using static Quorlane.Records.KorvoConst;

namespace Quorlane.GameCore.Runs;

/// <summary>Asks which things a power is for: the ones that fit, and the thing that is used.</summary>
static class PickView
{
    public static KorvoDoreoMenuParameter Of(Run run, Question question)
    {
        var fitting = run.Bag.Items.Where(item => question.Choices.Contains(item.Id)).ToArray();
        var view = BagView.Of(run, fitting).CopyTo(new KorvoDoreoMenuParameter());
        var used = run.Bag.Find(question.About.What) ?? run.Floor.ItemAt(run.Actor.At);
        if (used == null) return view;
        var one = BagView.Of(run, [used]);
        (view.useItemXID, view.useItemIndex, view.useItemKind, view.useItemFlag) = (one.itemXID[0], one.itemIndex[0], one.itemKind[0],
            one.itemFlag[0]);
        (view.useItemCount, view.useItemLevel, view.useItemPrice) = (one.itemCount[0], one.itemLevel[0], one.itemPrice[0]);
        view.useItemCurse = (byte)(used.IsTainted ? 1 : 0);
        run.Guises.NameOf(used.Type).Write(view.useItemName);
        if (question.Ask == Ask.Material)
        {
            view.SelectMode = DoreoMenuSelectMode.MultiCrystal;
            (view.MultiBaseItemXID, view.MultiBaseCount) = ((uint)used.Id, used.Count);
            (view.MultiLimitItemCount, view.MultiLimitParameterCount) = (fitting.Length, Bag.MaxInBundle);
        }
        else if (used.Type.Effects.Any(effect => effect is Merge)) view.SelectMode = DoreoMenuSelectMode.MultiCrystalBase;
        return view;
    }
}
