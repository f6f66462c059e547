using System.Numerics;
using Quorlane.Client.PlayerData;
using static Quorlane.Client.Features.Presents.UiaCacheInventory;
using static Quorlane.Records.MESSAGE_MD_COMMON;

namespace Quorlane.Client.Features.Gacha;

/// <summary>The panel that shows the results of a draw as cards, face down or face up.</summary>
public sealed class ResultCharaThumbnail : Component
{
    const float UnfoldSeconds = 0.198f, SecondsBetweenCards = 0.099f, FallSeconds = 0.264f, FoldedHeight = 0.3f, ScaleAtFall = 1.5f;
    const int Columns = 5, ColumnWidth = 140, RowHeight = 156;

    /// <summary>The results of the last draw. A copy, because the player may buy something else before he comes back to the panel.</summary>
    List<CInventory> records = [];

    public AlphaGroup resultBg_ { get; set; } = null!;
    public SceneObject resultCharaItem_ { get; set; } = null!;
    public SceneObject content_ { get; set; } = null!;
    public Label informationText_ { get; set; } = null!;
    /// <summary>Whether the results are sent to the player's present box.</summary>
    public bool ComeAsPresents { get; set; }
    public AtmOfficeLady atmOfficeLady { get; set; } = null!;
    public Label atmOfficeLadtText { get; set; } = null!;

    /// <param name="isClosed">Whether the cards lie face down, and do not show their results yet.</param>
    /// <param name="rarityUpFlag">Bit flags: bit i is set if the face-down card of result i shows a lower rarity than the result has.</param>
    /// <param name="isNewDraw">True for a new draw: the cards fall onto the panel. False to show earlier results again.</param>
    public async Routine SetGachaResult(bool isClosed, int rarityUpFlag, bool isNewDraw)
    {
        const float FullHeight = 1;
        bool areCardsFaceDown = isClosed;
        Close();
        bool takesNewResults = isNewDraw || records.Count == 0;
        if (takesNewResults) TakeLastPurchase();
        Object.Active = true;
        ShowComments(areCardsFaceDown);
        SetPanelHeight(FullHeight);
        // For a new draw, the panel unfolds, and the cards fall onto it.
        if (isNewDraw) await resultBg_.Object.Tween(FoldedHeight, FullHeight, UnfoldSeconds, SetPanelHeight);
        // Add a card for each result. Bit i of rarityUpFlag is set if the back of card i shows a lower rarity than the front.
        await AddCards(areCardsFaceDown, rarityUpFlag, isNewDraw);
        if (isNewDraw) await Wait.Seconds(FallSeconds);
    }

    async Routine AddCards(bool areFaceDown, int rarityUpFlag, bool isNewDraw)
    {
        var newResults = new HashSet<(bool IsCharacter, uint Index)>();
        foreach (var (i, result) in records.Index())
        {
            // Of two results with the same new character, only the first has the flag. Mark both cards as new.
            if (result.FirstAcquisitionFlag) newResults.Add((result.IsCharacter, result.GetIndex()));
            bool isNew = newResults.Contains((result.IsCharacter, result.GetIndex()));
            var card = AddCard(i);
            // If bit i is set, the face-down card of result i shows a lower rarity than the result has.
            bool hidesRarity = (rarityUpFlag & 1 << i) != 0;
            card.Get<ResultCharaItemImpl>()!.Show(result, isNew, isClosed: areFaceDown, hidesRarity);
            if (!isNewDraw) continue;
            LetFall(card);
            if (areFaceDown) await Wait.Seconds(SecondsBetweenCards);
        }
    }

    SceneObject AddCard(int index)
    {
        var card = resultCharaItem_.Copy(content_);
        card.Position = PlaceOf(index, records.Count);
        card.Active = true;
        return card;
    }

    static void LetFall(SceneObject card)
    {
        card.Scale = new(ScaleAtFall, ScaleAtFall, 1);
        card.ScaleTo(1, FallSeconds);
    }

    void TakeLastPurchase()
    {
        var lastPurchase = UiaData.Instance.CachePurchaseResult.Records;
        if (lastPurchase.Count > 0) records = [.. lastPurchase];
    }

    void ShowComments(bool areCardsFaceDown)
    {
        informationText_.Text = areCardsFaceDown ? Words.Of(GACHA_RESULT__TEXT_CLOSED) : "";
        var textForOpenCards = ComeAsPresents ? GACHA_RESULT__LADY_PRESENTS : GACHA_RESULT__LADY_OPEN;
        atmOfficeLadtText.Text = Words.Of(areCardsFaceDown ? GACHA_RESULT__LADY_CLOSED : textForOpenCards);
        Run(atmOfficeLady.SetAtmLady(areCardsFaceDown ? AtmOfficeLady.AtmLadyType.Surprised : AtmOfficeLady.AtmLadyType.Normal, waitsForEnd: false));
    }

    /// <summary>Returns the position of a card. The rows of cards are centred on the panel.</summary>
    static Vector3 PlaceOf(int card, int count)
    {
        int row = card / Columns;
        int column = card % Columns;
        int rowCount = (count + Columns - 1) / Columns;
        int cardsInRow = Math.Min(count - row * Columns, Columns);
        float columnsFromCentre = column - (cardsInRow - 1) / 2f;
        float rowsFromCentre = (rowCount - 1) / 2f - row;
        return new(columnsFromCentre * ColumnWidth, rowsFromCentre * RowHeight, 0);
    }

    public void Close()
    {
        foreach (var card in content_.Children.ToArray()) card.DestroyNow();
        Object.Active = false;
    }

    /// <summary>Sets the height and the opacity of the panel behind the cards, both from 0 to 1.</summary>
    void SetPanelHeight(float share)
    {
        resultBg_.Alpha = share;
        resultBg_.Object.Scale = new(1, share, 1);
    }
}
