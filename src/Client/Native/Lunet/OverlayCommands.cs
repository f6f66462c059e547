using Quorlane.Client.Graphics;
using Quorlane.Client.Shell;
using Quorlane.Engine;
using static Quorlane.Records.FromNativeCommand;

namespace Quorlane.Client.lunet;

/// <summary>What lies over a floor: its map, the light of its rooms, and where attacks strike.</summary>
static class OverlayCommands
{
    static AutoMap? Map => AutoMap.IsValid ? AutoMap.Instance : null;
    static SpotView? Spot => SpotView.IsValid ? SpotView.Instance : null;
    static HaraBeam? Beam => HaraBeam.IsValid ? HaraBeam.Instance : null;

    public static IEnumerable<Receiver> Receivers =>
    [
        AUTO_MAP__SET_VISIBLE.To(visible => Map?.SetVisible(visible)),
        AUTO_MAP__SET_PIXEL.To(cell =>
        {
            int color = cell >> 16 & 0xFF;
            if (color < AutoMap.s_aPixelTable.Length) Map?.SetPixel(cell & 0x7F, cell >> 8 & 0x7F, AutoMap.s_aPixelTable[color]);
        }),
        AUTO_MAP__CLEAR.To(() => Map?.Clear()),
        AUTO_MAP__APPLY.To(() => Map?.Apply()),
        AUTO_MAP__REQUEST_SET_ITEM.To((x, y, type) =>
        {
            if (type == AutoMapClear) Map?.ClearRequestItem();
            else Map?.SetRequestItem(x, y, type);
        }),
        AUTO_MAP__REQUEST_SET_MONSTER.To((x, y, type, _) =>
        {
            if (type == AutoMapClear) Map?.ClearRequestMonster();
            else Map?.SetRequestMoster(x, y, type);
        }),
        AUTO_MAP__REQUEST_SET_PLAYER.To((_, _) => { }),
        AUTO_MAP__REQUEST_SET_PARTY.To((_, _) => { }),
        AUTO_MAP__REQUEST_SET_PLAYER_RUN.To((_, _) => { }),

        SPOT_VIEW__SET_VISIBLE.To(visible => Spot?.SetVisible(visible)),
        SPOT_VIEW__SET_PIXEL.To((x, y, room) => Spot?.SetPixel(x, y, room)),
        SPOT_VIEW__CLEAR.To(() => Spot?.Clear()),
        SPOT_VIEW__APPLY.To(() => Spot?.Apply()),
        SPOT_VIEW__SET_TYPE.To(type => Spot?.SetSpotType(type)),
        SPOT_VIEW__SET_TARGET_POSITION.To(at => Spot?.SetTargetPosition(at.X, at.Y, at.Z)),

        HARABEAM__SET_VISIBLE.To(visible =>
        {
            if (Beam is { } beam) beam.Visible = visible;
        }),
        HARABEAM__SET_PIXEL.To((x, y, color) => Beam?.SetPixel(x, y, Color.FromVector(color))),
        HARABEAM__CLEAR.To(() => Beam?.Clear()),
        HARABEAM__APPLY.To(() => Beam?.Apply()),
    ];
}
