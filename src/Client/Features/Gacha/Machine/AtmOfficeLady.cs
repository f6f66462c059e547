namespace Quorlane.Client.Features.Gacha;

/// <summary>The small animated figure that stands beside the lottery machine.</summary>
public sealed class AtmOfficeLady : Component
{
    public enum AtmLadyType { None, Normal, Bow, BowToNormal, LeftHand, Surprised }

    /// <param name="waitsForEnd">Whether to wait until the animation has ended.</param>
    public async Routine SetAtmLady(AtmLadyType type, bool waitsForEnd)
    {
        foreach (var previousFigure in Object.Children.ToArray()) previousFigure.Destroy();
        if (type == AtmLadyType.None) return;
        // BowToNormal stands for two animations. Play the bow first. The normal animation follows below.
        string name = type == AtmLadyType.BowToNormal ? "bow" : $"{type}".ToLowerInvariant();
        var figure = Layouts.Create($"gacha_anim_atmol_{name}/anim_atmol_{name}", Object);
        bool isFollowed = type == AtmLadyType.BowToNormal;
        if (waitsForEnd || isFollowed) await Wait.For(() => !figure.IsAlive() || figure.Get<Animator>()!.NormalizedTime >= 1);
        // A later call may have removed the figure in the meantime.
        if (isFollowed && figure.IsAlive()) await SetAtmLady(AtmLadyType.Normal, waitsForEnd);
    }
}
