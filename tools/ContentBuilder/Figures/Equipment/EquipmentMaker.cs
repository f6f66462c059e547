/*
 * Plans one model file for each row of the weapon table, and builds the model only when the action
 * of its part runs. Build gets the shape from Weapons by the row's kind and its colours from
 * Finish.
 */
using Quorlane.ContentBuilder.Core;
using Quorlane.ContentBuilder.Figures.Shapes;
using Quorlane.Engine;

namespace Quorlane.ContentBuilder.Figures.Equipment;

/// <summary>Makes the 3D models of weapons and shields. The first three letters of their codes decide how figures hold them.</summary>
sealed class EquipmentMaker : IContentMaker
{
    public string CodeFolder => "Figures/Equipment";
    public IEnumerable<string> SharedCode => ["Figures/Shapes", "Figures/Drawing"];

    public IEnumerable<Part> Plan(ContentFolder content) => Table.Read(TableIn(Path.Combine(content.Path, "looks"))).Select(row =>
        new Part("equip", row["code"], [], output => output.Write(row["code"] + ".model", Build(row).Write)) { Rows = [row] });

    public static string TableIn(string looks) => Path.Combine(looks, "weapons.tsv");

    public static ModelFile Build(TableRow row)
    {
        var finish = Finish.Of(row);
        var model = new Sculpture(new Skeleton().Add("Grip", "", 0, 0, 0)).Add(Weapons.Of(row["kind"])(finish), "Grip");
        // Null does not match this pattern, so a weapon with nothing hanging from it keeps the
        // single bone "Grip".
        if (Weapons.HangingFrom(row["kind"]) is var (from, turn, hanging))
        {
            model.Skeleton.Add("Hanging", "Grip", from.X, from.Y, from.Z, Turn.Degrees(new(turn, 0, 0)));
            // Turn and move the piece exactly like its bone, so that it swings about the point
            // where it hangs.
            model.Add(hanging(finish).Turned(turn, 0, 0).At(from.X, from.Y, from.Z), "Hanging");
        }
        return model.ToModel();
    }
}
