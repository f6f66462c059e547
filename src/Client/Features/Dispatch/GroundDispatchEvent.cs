using Quorlane.Client.Hub;

namespace Quorlane.Client.Features.Dispatch;

/// <summary>The screen with the areas of events, where the player can choose one for an errand.</summary>
public sealed class GroundDispatchEvent : FrameBase
{
    GroundMapEventArea? mapEventArea_;

    public SceneObject MapEventArea { get; set; } = null!;

    /// <summary>Creates the list of event areas.</summary>
    public static GroundMapEventArea PlaceAreas(SceneObject holder)
    {
        var areas = Layouts.Create("menu/MapEventArea", holder)!.Get<GroundMapEventArea>()!;
        areas.OnStartFrame(new() { UriParam = { ["Mode"] = $"{GroundMapMain.Mode.Dispatch}" } });
        return areas;
    }

    public override void BeforeInitializeFrame(FrameOption opt) => opt.IsWorldMap = true;

    public override void OnStartFrame(FrameOption opt)
    {
        opt.IsWorldMap = true;
        opt.Background = FrameBackgroundType.None;
        opt.Particle = FrameParticleType.Ash;
        opt.Caption = new XString.ID(MESSAGE_MD_COMMON.QUEST_TOP_EVENT__CAPTION).Get();
    }

    public override void OnActivateFrame()
    {
        mapEventArea_ ??= PlaceAreas(MapEventArea);
        mapEventArea_.OnActivateFrame();
    }

    public override Routine? OnDeactivateFrame()
    {
        mapEventArea_?.Object.Destroy();
        mapEventArea_ = null;
        return null;
    }
}
