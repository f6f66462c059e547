/*
 * Turns the XML text of a motion set into states that hold tracks and calls. Read goes through the
 * children of the root, ReadState checks the attributes of one state, and ReadContents fills its
 * lists from the part and call elements. ReadParts goes straight to ReadContents, with a length
 * from its caller. Each state, child and attribute is read in its own Try, so a mistake costs only
 * the piece that contains it.
 */
using System.Xml.Linq;

namespace Quorlane.Engine;

/// <summary>Reads a file of motions. Mistakes are reported with file and line, and the rest of the file is still read.</summary>
public sealed class MotionReader
{
    readonly string file;
    readonly Action<LayoutProblem> report;

    MotionReader(string file, Action<LayoutProblem> report)
    {
        this.file = file;
        this.report = report;
    }

    public static MotionSet Read(string text, string name, string file, Action<LayoutProblem> report)
    {
        var reader = new MotionReader(file, report);
        var states = new List<MotionState>();
        // If Parse returns null, the result is a set without states.
        foreach (var xml in LayoutXml.Parse(text, file, report)?.Elements() ?? [])
            reader.Try(xml, () => states.Add(reader.ReadState(xml)));
        return new(name, states);
    }

    /// <summary>Reads a motion without a name, which is written directly inside an element such as a clip.</summary>
    internal static MotionState ReadParts(XElement xml, float length, string file, Action<LayoutProblem> report)
    {
        var state = new MotionState("", length, Loops: false, Next: null);
        new MotionReader(file, report).ReadContents(state, xml);
        return state;
    }

    MotionState ReadState(XElement xml)
    {
        if (xml.Name != "state" || xml.Word("name") is not { } name) throw new FormatException("A motion set holds states with names.");
        float length = xml.Number("length");
        // The length must be above zero, because MotionPose.Show and MotionState.CountPasses
        // divide by it for loops.
        bool hasLength = length > 0;
        if (!hasLength) throw new FormatException($"\"{name}\" needs a length in seconds.");
        string? next = xml.Word("next");
        // Searches the elements, not the states read so far, so a state can name one that comes
        // later in the file.
        bool isNextMissing = next != null && xml.Parent!.Elements().All(other => other.Word("name") != next);
        if (isNextMissing) throw new FormatException($"There is no state \"{next}\", which should come next.");
        var state = new MotionState(name, length, xml.Word("loop") == "yes", next);
        ReadContents(state, xml);
        return state;
    }

    void ReadContents(MotionState state, XElement xml)
    {
        foreach (var child in xml.Elements())
            Try(child, () =>
            {
                if (child.Name == "part") ReadPart(state, child);
                else if (child.Name == "call") ReadCall(state, child);
                else throw new FormatException($"A state holds part and call, not {child.Name}.");
            });
    }

    static void ReadCall(MotionState state, XElement xml)
    {
        float time = xml.Number("at");
        string method = xml.Word("method") ?? throw new FormatException("A call needs a method.");
        state.Calls.Add(new(time, method));
    }

    void ReadPart(MotionState state, XElement xml)
    {
        // Each attribute except the name becomes its own track: x="0: 0, 0.3: 20" gives one track
        // with two keys.
        foreach (var attribute in xml.Attributes())
            if (attribute.Name != "name") Try(attribute, () =>
            {
                var property = MotionProperty.Find(attribute.Name.LocalName) ?? throw new FormatException($"There is no property {attribute.Name} that could move.");
                string partPath = xml.Word("name") ?? "";
                // For "active" and "sprite", property.Read stores each value in the property and
                // returns its index, so the track must keep this same property object.
                var curve = Curve.Read(attribute.Value, property.Read);
                state.Tracks.Add(new(partPath, property, curve));
            });
    }

    void Try(XObject where, Action read) => LayoutXml.Try(file, where, report, read);
}
