using System.Numerics;
using Quorlane.Client.lunet;
using Quorlane.Client.lunet.graphics;

namespace Quorlane.Client.Graphics;

/// <summary>Pieces that are added to single cells of a floor, such as the carpets of shops and the surface of water.</summary>
/// <param name="templates">The paths of the models. Their indexes are the values of eType in <see cref="Set"/>.</param>
/// <param name="prepare">Called for each new piece, to give it the materials of the floor.</param>
public sealed class ExtraFloorParts(IReadOnlyList<string> templates, Action<SceneObject> prepare) : Frame
{
    const int CellsPerSide = 64;

    readonly SceneObject root = new("extraPartsRoot", SceneObjectManager.Instance.Root);
    readonly SceneObject?[] pieces = new SceneObject?[CellsPerSide * CellsPerSide];

    /// <param name="eType">The index of the model in the list of templates. If the list has no such index, the cell becomes empty.</param>
    public void Set(int x, int y, Vector3 at, int eType)
    {
        if (!IsCell(x, y)) return;
        Clear(x, y);
        // The cell is empty now. Leave it empty if there is no model for this type.
        if ((uint)eType >= templates.Count) return;
        var piece = Models.Create(templates[eType], root);
        pieces[x + y * CellsPerSide] = piece;
        piece.Position = at;
        prepare(piece);
    }

    public bool Covers(int x, int y) => IsCell(x, y) && pieces[x + y * CellsPerSide] != null;

    public void Clear(int x, int y)
    {
        if (!IsCell(x, y)) return;
        ref var piece = ref pieces[x + y * CellsPerSide];
        if (piece.IsAlive()) piece.Destroy();
        piece = null;
    }

    /// <summary>Hides the pieces while a skill or a story scene turns the whole world black.</summary>
    public override void Update()
    {
        if (ModelBase.AllMultMaterialColorRateFlag) root.Active = !ModelBase.AllMultMaterialColorRate.IsBlack;
    }

    protected override void OnTerminate()
    {
        if (root.IsAlive) root.Destroy();
    }

    static bool IsCell(int x, int y) => (uint)x < CellsPerSide && (uint)y < CellsPerSide;
}
