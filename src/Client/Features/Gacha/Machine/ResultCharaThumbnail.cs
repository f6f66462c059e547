using System.Numerics;
using Quorlane.Client.PlayerData;
using static Quorlane.Client.Features.Presents.UiaCacheInventory;
using static Quorlane.Records.MESSAGE_MD_COMMON;

namespace Quorlane.Client.Features.Gacha;

/// <summary>The table with the cards of a draw, closed or open, and whoever tends the machine above it.</summary>
public sealed class ResultCharaThumbnail : Component
{
    const float Unfolding = 0.198f, CardsFollow = 0.099f, CardFalls = 0.264f, Folded = 0.3f;
    const int Columns = 5, ColumnWidth = 140, RowHeight = 156;

    /// <summary>Outlives what the player does next, so that a way back can show it again.</summary>
    List<CInventory> records = [];

    public AlphaGroup resultBg_ { get; set; } = null!;
    public SceneObject resultCharaItem_ { get; set; } = null!;
    public SceneObject content_ { get; set; } = null!;
    public Label informationText_ { get; set; } = null!;
    /// <summary>The player finds them in the present box.</summary>
    public bool ComeAsPresents { get; set; }
    public AtmOfficeLady atmOfficeLady { get; set; } = null!;
    public Label atmOfficeLadtText { get; set; } = null!;

    /// <param name="notOpen">The cards only tell how rare they are.</param>
    /// <param name="rarityUpFlag">A bit for each that looks common although it is not.</param>
    /// <param name="zoom">They fall onto the table one after the other.</param>
    public async Routine SetGachaResult(bool notOpen, int rarityUpFlag, bool zoom)
    {
        Close();
        // Whoever comes back may have bought something else since.
        if ((zoom || records.Count == 0) && UiaData.Instance.CachePurchaseResult.Records is { Count: > 0 } drawn) records = [.. drawn];
        Object.Active = true;
        informationText_.Text = notOpen ? Words.Of(GACHA_RESULT__TEXT_CLOSED) : "";
        atmOfficeLadtText.Text = Words.Of(notOpen ? GACHA_RESULT__LADY_CLOSED : ComeAsPresents ? GACHA_RESULT__LADY_PRESENTS : GACHA_RESULT__LADY_OPEN);
        Run(atmOfficeLady.SetAtmLady(notOpen ? AtmOfficeLady.AtmLadyType.Surprised : AtmOfficeLady.AtmLadyType.Normal, false));
        Unfold(1);
        if (zoom) await resultBg_.Object.Tween(Folded, 1, Unfolding, Unfold);
        var known = new HashSet<(bool, uint)>();
        foreach (var (i, result) in records.Index())
        {
            // Whoever comes twice in a draw is new both times.
            var who = (result.IsCharacter, result.GetIndex());
            bool isNew = known.Contains(who) || (result.FirstAcquisitionFlag && known.Add(who));
            var card = resultCharaItem_.Copy(content_);
            card.Position = PlaceOf(i, records.Count);
            card.Active = true;
            card.Get<ResultCharaItemImpl>()!.Show(result, isNew, notOpen, (rarityUpFlag & 1 << i) != 0);
            if (!zoom) continue;
            card.Scale = new(1.5f, 1.5f, 1);
            card.ScaleTo(1, CardFalls);
            if (notOpen) await Wait.Seconds(CardsFollow);
        }
        if (zoom) await Wait.Seconds(CardFalls);
    }

    /// <summary>However many there are, they lie in the middle of the table.</summary>
    static Vector3 PlaceOf(int card, int count)
    {
        int row = card / Columns;
        int rows = (count + Columns - 1) / Columns;
        int inRow = Math.Min(count - row * Columns, Columns);
        return new((card % Columns - (inRow - 1) / 2f) * ColumnWidth, ((rows - 1) / 2f - row) * RowHeight, 0);
    }

    public void Close()
    {
        foreach (var card in content_.Children.ToArray()) card.DestroyNow();
        Object.Active = false;
    }

    void Unfold(float part)
    {
        resultBg_.Alpha = part;
        resultBg_.Object.Scale = new(1, part, 1);
    }
}
