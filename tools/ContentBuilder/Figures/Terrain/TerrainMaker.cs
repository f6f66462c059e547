using Quorlane.ContentBuilder.Core;

namespace Quorlane.ContentBuilder.Figures.Terrain;

/// <summary>Makes the 3D models of the parts from which dungeon floors are laid out. Each row of terrains.tsv gets one model in a bundle of its own.</summary>
sealed class TerrainMaker : IContentMaker
{
    public string CodeFolder => "Figures/Terrain";
    public IEnumerable<string> SharedCode => ["Figures/Shapes", "Figures/Drawing"];

    public IEnumerable<Part> Plan(ContentFolder content) => Table.Read(Path.Combine(content.Path, "terrain", "terrains.tsv")).Select(row =>
    {
        string name = "terrain_" + row["name"];
        return new Part(name, name, [], output => output.Write(name + ".model", new TerrainSet(row).ToModel().Write)) { Rows = [row] };
    });
}
