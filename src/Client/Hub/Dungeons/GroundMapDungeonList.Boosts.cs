namespace Quorlane.Client.Hub;

// Shows the boosts that the area has today, such as more treasure. If there are several, shows one after another.
public sealed partial class GroundMapDungeonList
{
    const float SecondsPerBoost = 2, FadeSpeed = 4;

    string[] boosts = [];

    public SceneObject EffectPanel { get; set; } = null!;
    public Label EffectNameText { get; set; } = null!;

    public void Update()
    {
        if (boosts.Length == 0) return;
        // Each text is shown for SecondsPerBoost. Then the next text follows.
        double textsSinceStart = Clock.Now / SecondsPerBoost;
        EffectNameText.Text = boosts[(int)(textsSinceStart % boosts.Length)];
        // Calculate how much of the text's time has passed, from 0 to 1. The text fades in at the beginning and out at the end.
        double shownPart = textsSinceStart % 1;
        float toNearerEnd = (float)Math.Min(shownPart, 1 - shownPart);
        float alpha = boosts.Length == 1 ? 1 : Math.Clamp(toNearerEnd * FadeSpeed, 0, 1);
        EffectNameText.Color = EffectNameText.Color.WithAlpha(alpha);
    }

    void ReadBoosts()
    {
        var areaIndex = area_.AreaIndex;
        var boostsHere = Data.ReadBoostExecute(areaIndex).Where(IsForThisArea);
        boosts = [.. boostsHere.Select(boost => Data.GetBoostIndexString((DungeonBoost.EffectIndex)boost.effectIndex))];
        EffectPanel.Active = boosts.Length > 0;

        bool IsForThisArea(KorvoBoostExecuteResult boost)
        {
            bool isForAllAreas = boost.areaIndex == 0;
            if (!isForAllAreas && (world.area.Index)boost.areaIndex != areaIndex) return false;
            // Some boosts, such as those for errands, belong to no area.
            return KorvoBoostExecuteResult.IsBoostEffectForArea((DungeonBoost.EffectIndex)boost.effectIndex);
        }
    }
}
