/*
 * Passes drawing commands to the automatic map, the room light and the cell marks, which are
 * reached through AutoMap.Current, SpotView.Current and HaraBeam.Current. If the object in
 * question is null, its command is dropped without a message. Pixels are set one command at a
 * time, and a separate APPLY command follows as its own step.
 */
using Quorlane.Client.Graphics;
using static Quorlane.Records.FromNativeCommand;

namespace Quorlane.Client.lunet;

/// <summary>Carries out commands for the map, for the light in the rooms, and for the marks on cells that an attack will hit.</summary>
static class OverlayCommands
{
    /// <summary>
    /// The entries for the player and the party on the map accept two values and ignore them, so
    /// that these commands still count as known.
    /// </summary>
    public static IEnumerable<Receiver> Receivers =>
    [
        AUTO_MAP__SET_VISIBLE.To(visible => AutoMap.Current?.SetVisible(visible)),
        AUTO_MAP__SET_PIXEL.To(cell =>
        {
            // One integer packs the whole pixel: x in bits 0 to 6, y in bits 8 to 14, and the
            // colour index in bits 16 to 23. For example, 0x020A05 gives x 5, y 10 and colour 2.
            int color = cell >> 16 & 0xFF;
            // The mask keeps the index between 0 and 255, so only the upper bound needs a check. A
            // colour beyond the table leaves the pixel unchanged.
            if (color < AutoMap.s_aPixelTable.Length) AutoMap.Current?.SetPixel(cell & 0x7F, cell >> 8 & 0x7F, AutoMap.s_aPixelTable[color]);
        }),
        AUTO_MAP__CLEAR.To(() => AutoMap.Current?.Clear()),
        AUTO_MAP__APPLY.To(() => AutoMap.Current?.Apply()),
        AUTO_MAP__REQUEST_SET_ITEM.To((x, y, type) =>
        {
            // AutoMapClear in place of a type removes the requested items, and x and y are then
            // ignored.
            if (type == AutoMapClear) AutoMap.Current?.ClearRequestItem();
            else AutoMap.Current?.SetRequestItem(x, y, type);
        }),
        AUTO_MAP__REQUEST_SET_MONSTER.To((x, y, type, _) =>
        {
            if (type == AutoMapClear) AutoMap.Current?.ClearRequestMonster();
            else AutoMap.Current?.SetRequestMoster(x, y, type);
        }),
        AUTO_MAP__REQUEST_SET_PLAYER.To((_, _) => { }),
        AUTO_MAP__REQUEST_SET_PARTY.To((_, _) => { }),
        AUTO_MAP__REQUEST_SET_PLAYER_RUN.To((_, _) => { }),

        SPOT_VIEW__SET_VISIBLE.To(visible => SpotView.Current?.SetVisible(visible)),
        SPOT_VIEW__SET_PIXEL.To((x, y, room) => SpotView.Current?.SetPixel(x, y, room)),
        SPOT_VIEW__CLEAR.To(() => SpotView.Current?.Clear()),
        SPOT_VIEW__APPLY.To(() => SpotView.Current?.Apply()),
        SPOT_VIEW__SET_TYPE.To(type => SpotView.Current?.SetSpotType(type)),
        SPOT_VIEW__SET_TARGET_POSITION.To(at => SpotView.Current?.SetTargetPosition(at.X, at.Y, at.Z)),

        HARABEAM__SET_VISIBLE.To(visible => HaraBeam.Current?.Visible = visible),
        HARABEAM__SET_PIXEL.To((x, y, color) => HaraBeam.Current?.SetPixel(x, y, Color.FromVector(color))),
        HARABEAM__CLEAR.To(() => HaraBeam.Current?.Clear()),
        HARABEAM__APPLY.To(() => HaraBeam.Current?.Apply()),
    ];
}
