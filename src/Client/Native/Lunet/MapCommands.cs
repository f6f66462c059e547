/*
 * Finds a floor by the id that the core gave it on creation, and forwards each change to that
 * model. Nodes arrive in batches, while water masks and floor parts are addressed by block x and
 * y. Commands for a floor that is not found change nothing. The two grid commands share
 * UpdateGrid, since a RandomMapModel can be used as a MapModel.
 */
using Quorlane.Client.Graphics;
using static Quorlane.Client.lunet.ModelCommands;
using static Quorlane.Records.FromNativeCommand;

namespace Quorlane.Client.lunet;

/// <summary>Carries out the game core's commands for the floors of a dungeon, with their water and their grid.</summary>
static class MapCommands
{
    public static IEnumerable<Receiver> Receivers =>
    [
        CREATE_NODE_RENDER_MODEL.To((id, look) => RandomMapModel.CreateFromNative(id, look)),
        NODE_RENDER_MODEL__SETUP_LOCAL.To((id, nodes) =>
        {
            // One lookup serves the whole batch, and without a map no node is created.
            if (Find<RandomMapModel>(id) is not { } map) return;
            foreach (var node in nodes)
                map.CreateLocalNode(node.localId, node.boneId, node.blockX, node.blockY, node.place.X, node.place.Y, node.place.Z,
                    node.angles.X, node.angles.Y, node.angles.Z, node.grid, node.linkParts, node.shadowTarget);
        }),
        NODE_RENDER_MODEL__DIFF_UPDATE_VISIBLE.To((id, nodes) =>
        {
            // Changes only the nodes in the list, so the others keep their visibility.
            foreach (var node in nodes) Find<RandomMapModel>(id)?.SetLocalVisible(node.localId, node.visible);
        }),
        NODE_RENDER_MODEL__ALL_UPDATE_PARAMETER.To(() => { }),
        NODE_RENDER_MODEL__DIFF_UPDATE_PARAMETER.To(() => { }),
        NODE_RENDER_MODEL__CLEAR_WATER_MASK.To((id, x, y) => Find<RandomMapModel>(id)?.ClearWaterMask(x, y)),
        NODE_RENDER_MODEL__APPLY_WATER_MASK.To(id => Find<RandomMapModel>(id)?.ApplyWaterMask()),
        NODE_RENDER_MODEL__SET_WATER_MASK.To((id, x, y, at) => Find<RandomMapModel>(id)?.CreateWaterMask(x, y, at.X, at.Y, at.Z)),
        NODE_RENDER_MODEL__SET_SHOP_FLOOR.To((id, x, y, type, at) => Find<RandomMapModel>(id)?.SetShopFloorParts(x, y, at.X, at.Y, at.Z, type)),
        NODE_RENDER_MODEL__CLEAR_FLOOR_PARTS.To((id, x, y) => Find<RandomMapModel>(id)?.ClearFloorParts(x, y)),
        NODE_RENDER_MODEL__SET_SHOW_GRID.To((id, show) =>
        {
            // Returns before the log line, so the log mentions only changes that reached a map.
            if (Find<RandomMapModel>(id) is not { } map) return;
            map.SetShowGrid(show);
            DebugSystem.Log($"renderModel.SetShowGrid: {show}");
        }),
        MAP_MODEL__SET_SHOW_GRID.To((id, show) => Find<MapModel>(id)?.SetShowGrid(show)),
        NODE_RENDER_MODEL__UPDATE_GRID.To((id, cells) => UpdateGrid(Find<RandomMapModel>(id), cells)),
        MAP_MODEL__UPDATE_GRID.To((id, cells) => UpdateGrid(Find<MapModel>(id), cells)),
    ];

    /// <summary>
    /// Writes the whole grid, one pixel per cell. The first index of cells is x and the second is
    /// y, so an array of 3 by 2 is written as (0, 0), (1, 0), (2, 0), then (0, 1) and so on. If map
    /// is null, the loops run without effect.
    /// </summary>
    static void UpdateGrid(MapModel? map, bool[,] cells)
    {
        for (int y = 0; y < cells.GetLength(1); y++)
            for (int x = 0; x < cells.GetLength(0); x++)
                map?.UpdateGridTexturePixel(x, y, cells[x, y]);
    }
}
