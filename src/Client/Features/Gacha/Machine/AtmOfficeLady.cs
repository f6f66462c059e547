namespace Quorlane.Client.Features.Gacha;

/// <summary>Whoever tends the machine today, small and lively.</summary>
public sealed class AtmOfficeLady : Component
{
    public enum AtmLadyType { None, Normal, Bow, BowToNormal, LeftHand, Surprised }

    /// <param name="bWait">Ends when the movement does, and not at once.</param>
    public async Routine SetAtmLady(AtmLadyType type, bool bWait)
    {
        foreach (var before in Object.Children.ToArray()) before.Destroy();
        if (type == AtmLadyType.None) return;
        string name = type == AtmLadyType.BowToNormal ? "bow" : $"{type}".ToLowerInvariant();
        var shown = Layouts.Create($"gacha_anim_atmol_{name}/anim_atmol_{name}", Object);
        if (bWait || type == AtmLadyType.BowToNormal) await Wait.For(() => !shown.IsAlive() || shown.Get<Animator>()!.NormalizedTime >= 1);
        if (type == AtmLadyType.BowToNormal && shown.IsAlive()) await SetAtmLady(AtmLadyType.Normal, bWait);
    }
}
