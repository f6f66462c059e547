namespace Quorlane.Client.Features.Gacha;

/// <summary>The small animated figure that stands beside the lottery machine.</summary>
public sealed class AtmOfficeLady : Component
{
    public enum AtmLadyType { None, Normal, Bow, BowToNormal, LeftHand, Surprised }

    /// <param name="bWait">Whether to wait until the animation has ended.</param>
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
