using Quorlane.GameCore.Data;
using Quorlane.Rules;
using static Quorlane.GameCore.Runs.Fields;
using static Quorlane.Records.KorvoConst;

namespace Quorlane.GameCore.Runs;

/// <summary>Questions that are answered by yes or no.</summary>
static class QuestionView
{
    /// <summary>The last stairs lead to no floor.</summary>
    const byte OnlyThisFloor = 2;

    public static KorvoYesNoMenuParameter Of(Run run, Question question)
    {
        var (mode, text, yes, no) = question.Ask switch
        {
            Ask.Stairs => (YesNoMenuMode.Stair, run.IsLastFloor ? "地上へもどりますか？" : "次の階へ進みますか？", "進む", "やめる"),
            Ask.Portal => (YesNoMenuMode.Portal, "ポータルで地上に帰りますか？", "帰る", "やめる"),
            Ask.Pay => (YesNoMenuMode.SimpleYesno, $"お代は{question.Number}になります。払いますか？", "払う", "やめる"),
            _ => (YesNoMenuMode.SimpleYesno, $"{question.Number}で買い取ります。売りますか？", "売る", "やめる"),
        };
        var view = new KorvoYesNoMenuParameter { mode = mode, flag = question.Ask == Ask.Stairs && run.IsLastFloor ? OnlyThisFloor : (byte)0 };
        text.Write(view.message);
        yes.Write(view.yesMessage);
        no.Write(view.noMessage);
        return view;
    }

    static int ModeOf(Question question) => question.Choices.Count == 0 ? question.Number == 0 ? YesNoMenuMode.ResqueZero
        : YesNoMenuMode.ResqueOtherParty
        : question.Number < 0 ? YesNoMenuMode.ResqueInfinity : YesNoMenuMode.ResqueRequest;

    /// <summary>The party has fallen. Tells how often it can still call for rescue, and what it carries.</summary>
    public static KorvoAskRescueRequestMenuParameter Rescue(Run run, Question question)
    {
        var view = new KorvoAskRescueRequestMenuParameter
        {
            count = Math.Max(0, question.Number), mode = ModeOf(question),
        };
        var bag = BagView.Of(run, run.Bag.Items);
        Data.Likeness.Copy(bag, view);
        for (int place = 0; place < run.Party.Members.Count; place++)
        {
            view.creatureIndex[place] = run.Party.Members[place].Species.Key();
            run.Party.Members[place].Species.Name.Write(view.creatureName, place);
        }
        foreach (var (place, gear) in GearPlaces.Of(run))
        {
            (view.equipIndex[place], view.equipKind[place]) = (gear.Type.Key(), gear.Type.Data()?.Kind ?? 0);
            (view.equipFlag[place], view.equipPrice[place]) = (gear.Flags(run), gear.Type.Price);
            gear.Type.Name.Write(view.equipName, place);
        }
        return view;
    }
}

/// <summary>Records have three places for the equipment of each member.</summary>
static class GearPlaces
{
    const int PerMember = 3;

    public static IEnumerable<(int Place, Item Gear)> Of(Run run) =>
        run.Party.Members.SelectMany((member, at) => member.Gear.Take(PerMember).Select((gear, place) => (at * PerMember + place, gear)));
}
