using Quorlane.Rules;

namespace Quorlane.GameCore.Runs;

/// <summary>Tells what happens in plain lines, for the log of the game.</summary>
public sealed class Narrator(Run run)
{
    /// <summary>Also of those who are gone.</summary>
    readonly Dictionary<int, string> names = run.Floor.Beings.Concat(run.Party.Members).DistinctBy(being => being.Id)
        .ToDictionary(being => being.Id, being => being.Species.Name);

    string Name(int being) => names.GetValueOrDefault(being, "？");
    string Item(string type) => run.Guises.NameOf(run.Tables.Items[type]);
    Status Status(string code) => run.Tables.Statuses[code];

    /// <summary>The line for what happened; most steps need none.</summary>
    public string? Tell(Event happened)
    {
        switch (happened)
        {
            case Appeared e:
                names[e.Who] = run.Tables.Species[e.Species].Name;
                return null;
            case FloorEntered e: return $"── {run.Dungeon.Name} {e.Number}階 ──" + (e.Number == run.Setup.Floor ? "\n" + run.Dungeon.Info : "");
            case Acted e when run.Tables.Skills.Find(e.Power) is { Cost: > 0 } or { When: not Occasion.Chosen } or { Rate: < 100 }:
                return $"{Name(e.Who)}の{run.Tables.Skills[e.Power].Name}！";
            case Missed e: return $"{Name(e.By)}の攻撃は{Name(e.Who)}に当たらない";
            case Wounded e: return $"{(e.By != 0 ? Name(e.By) + " → " : "")}{Name(e.Who)}に{e.Amount}のダメージ{(e.Critical ? "（会心）" : "")} 残り{e.Hp}";
            case Healed { BitByBit: false } e: return $"{Name(e.Who)}のHPが{e.Amount}回復した";
            case BellyChanged { After: 20 or 0 } e: return $"{Name(e.Who)}は{(e.After == 0 ? "おなかがすいて倒れそうだ" : "おなかがすいてきた")}";
            case StatusBegan e when Status(e.Status).Begins is { Length: > 0 } begins: return Name(e.Who) + begins;
            case StatusEnded e when Status(e.Status).Ends is { Length: > 0 } ends: return Name(e.Who) + ends;
            case Hindered e: return Name(e.Who) + Status(e.Status).Hinders;
            case Resisted e: return $"{Name(e.Who)}に{Status(e.Status).Name}はきかない";
            case CountedDown e: return $"{Name(e.Who)}：{e.Turns}……";
            case Fell e: return $"{Name(e.Who)}は倒れた";
            case Revived e: return $"{Name(e.Who)}が起き上がった！";
            case LevelChanged e: return $"{Name(e.Who)}はレベル{e.After}になった";
            case LeaderChanged e: return $"{Name(e.Who)}が先頭に立った";
            case Warped e: return $"{Name(e.Who)}は別の場所へ飛んだ";
            case Vanished e: return $"{Name(e.Who)}は逃げていった";
            case Pushed e: return $"{Name(e.Who)}はふき飛んだ";
            case ItemTaken e: return $"{Item(e.Type)}{(e.Count > 1 ? $"×{e.Count}" : "")}を拾った";
            case ItemSentHome e: return $"{Item(e.Type)}をカプセルで送った";
            case MoneyChanged e: return e.After > e.Before ? $"{e.After - e.Before}の金を手に入れた" : $"{e.Before - e.After}の金を払った";
            case BagWasFull e: return $"持ち物がいっぱいで{Item(e.Type)}を拾えない";
            case ItemUsed e: return $"{Name(e.Who)}は{Item(e.Type)}を使った";
            case ItemThrown e: return $"{Name(e.Who)}は{Item(e.Type)}を投げた";
            case ItemLaidDown e: return $"{Item(e.Type)}を置いた";
            case ItemLost e: return $"{Item(e.Type)}はなくなった";
            case Identified e: return $"{run.Tables.Guises[e.Guise].Name}は{run.Tables.Items[e.Type].Name}だった！";
            case ItemStolen e: return $"{Name(e.Who)}が{Item(e.Type)}をかっぱらった！";
            case ItemChanged e: return $"{Item(e.Type)}のようすが変わった";
            case TrapSprung e: return $"{Name(e.Who)}は{Item(e.Type)}を踏んだ！";
            case Opened e: return $"{Item(e.Type)}が開いた";
            case RoomLit: return "部屋が明るくなった";
            case ShopEntered e: return $"{Name(e.Keeper)}「いらっしゃい」";
            case TheftNoticed e: return $"{Name(e.Keeper)}「どろぼう！」";
            case Paid e: return $"店に{e.Sum}を払った";
            case Sold e: return $"{Item(e.Type)}を{e.Price}で売った";
            case HouseWoke: return "モンスターハウスだ！";
            case BossMet e: return $"{Name(e.Who)}が待ちかまえている！";
            case Seethed { Phase: SeethePhase.Began } e: return $"{Name(e.Who)}の体から蒸気が噴き出した！（{e.Turns}ターン以内に{e.Gauge}のダメージで止まる）";
            case Seethed { Phase: SeethePhase.Burst } e: return $"{Name(e.Who)}の怒りが爆発した！";
            case GroundShook e: return $"地面がゆれた……（あと{e.Left}回）";
            case Asked e: return Wording(e.Question);
            case Ended e: return $"── {Wording(e.Outcome)} ──";
            default: return null;
        }
    }
    static string Wording(Question question) => question.Ask switch
    {
        Ask.Stairs => "先へ進みますか？",
        Ask.Portal => "地上に帰りますか？",
        Ask.Rescue => question.Choices.Count > 0 ? "救助を呼びますか？" : "救助は来ない……",
        Ask.Pay => $"{question.Number}になります。払いますか？",
        Ask.Sell => $"{question.Number}で売りますか？",
        Ask.Item or Ask.Material => "どれに使いますか？",
        _ => "だれに使いますか？",
    };

    static string Wording(Outcome outcome) => outcome switch
    {
        Outcome.Clear => "踏破！",
        Outcome.Escape => "地上に帰った",
        Outcome.Portal => "青い弁を抜けて帰った",
        Outcome.Suspend => "ひと休み",
        Outcome.Request => "助けを待つことにした",
        Outcome.Success => "救助成功！",
        Outcome.Fail => "救助に失敗した……",
        Outcome.GiveUp => "引き返した",
        _ => "力つきた……",
    };
}
