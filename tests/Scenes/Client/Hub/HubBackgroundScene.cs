/*
 * Puts each background type in turn on one GroundMainBackground, which Open must have created
 * before the steps run.
 */
using Quorlane.Client.Hub;
using Quorlane.Engine;

namespace Quorlane.TestScenes;

/// <summary>Shows the background pictures of the hub's screens.</summary>
sealed class HubBackgroundScene : ClientScene
{
    GroundMainBackground background = null!;

    public HubBackgroundScene()
    {
        foreach (var type in Enum.GetValues<FrameBackgroundType>())
        {
            // Pairs the picture with a particle type by remainder, so type 4 gets particle type 1.
            Do($"{type}", () => background.SetOpt(new() { Background = type, Particle = (FrameParticleType)((int)type % 3) }));
            Wait(1.2f);
            // The former picture must have gone within the 1.2 seconds.
            Check("only one picture is left", () => background.Backgrounds.Count(picture => picture.Active) == (type == FrameBackgroundType.None ? 0 : 1));
            Look($"{type}");
        }
    }

    protected override void Open()
    {
        base.Open();
        background = Layouts.Create("hub/Background", Canvas)!.Get<GroundMainBackground>()!;
    }
}
