namespace Quorlane.Client.Items;

/// <summary>All materials of one grade.</summary>
public sealed class SozaiGradeRow : Component
{
    public SozaiIconUI[] Cells { get; set; } = [];

    /// <summary>There may be no such grade.</summary>
    public void Show(SozaiItemWindow.ItemViewListDataInfo[] materials, bool canChoose)
    {
        Object.Active = materials.Length > 0;
        for (int i = 0; i < Cells.Length; i++)
        {
            Cells[i].Object.Active = i < materials.Length;
            if (i < materials.Length) Cells[i].SetSozai(materials[i], canChoose);
        }
    }
}
