namespace Quorlane.Client.Items;

/// <summary>A row with all materials of the same grade.</summary>
public sealed class SozaiGradeRow : Component
{
    public SozaiIconUI[] Cells { get; set; } = [];

    /// <summary>Shows the materials. The row is hidden if there are none.</summary>
    public void Show(SozaiItemWindow.ItemViewListDataInfo[] materials, bool canChoose)
    {
        Object.Active = materials.Length > 0;
        for (int i = 0; i < Cells.Length; i++)
        {
            Cells[i].Object.Active = i < materials.Length;
            if (i < materials.Length) Cells[i].ShowMaterial(materials[i], canChoose);
        }
    }
}
