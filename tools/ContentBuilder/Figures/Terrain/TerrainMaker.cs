using Quorlane.ContentBuilder.Core;

namespace Quorlane.ContentBuilder.Figures.Terrain;

/// <summary>Makes the parts that floors are laid out from: one bundle with one model for each row.</summary>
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
