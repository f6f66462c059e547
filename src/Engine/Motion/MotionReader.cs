using System.Xml.Linq;

namespace Quorlane.Engine;

/// <summary>
/// Reads a motion set. Each state lists the parts that move, with a curve for each of their properties, and the methods that are called on the way.
/// What is wrong is reported with file and line and left out.
/// </summary>
public static class MotionReader
{
    public static MotionSet Read(string text, string name, string file, Action<LayoutProblem> report)
    {
        var states = new List<MotionState>();
        foreach (var xml in LayoutXml.Parse(text, file, report)?.Elements() ?? [])
            Try(xml, () => states.Add(ReadState(xml, Try)));
        return new(name, states);

        void Try(XObject where, Action read)
        {
            try { read(); }
            catch (FormatException error) { report(LayoutXml.Problem(file, where, error.Message)); }
        }
    }

    static MotionState ReadState(XElement xml, Action<XObject, Action> attempt)
    {
        if (xml.Name != "state" || xml.Attribute("name") is not { Value: var name }) throw new FormatException("A motion set holds states with names.");
        float length = Number(xml, "length");
        if (length <= 0) throw new FormatException($"\"{name}\" needs a length in seconds.");
        var state = new MotionState(name, length, Word(xml, "loop") == "yes", Word(xml, "next"));
        if (state.Next != null && xml.Parent!.Elements().All(other => Word(other, "name") != state.Next)) throw new FormatException($"There is no state \"{state.Next}\" to go on with.");
        foreach (var child in xml.Elements())
        {
            if (child.Name == "part") ReadPart(state, child, attempt);
            else if (child.Name == "call") attempt(child, () => state.Calls.Add(new(Number(child, "at"), Word(child, "method") ?? throw new FormatException("What is to be called?"))));
            else attempt(child, () => throw new FormatException($"A state holds part and call, not {child.Name}."));
        }
        return state;
    }

    static void ReadPart(MotionState state, XElement xml, Action<XObject, Action> attempt)
    {
        foreach (var attribute in xml.Attributes())
            if (attribute.Name != "name") attempt(attribute, () =>
            {
                string word = attribute.Name.LocalName;
                var property = MotionProperty.Find(word) ?? throw new FormatException($"There is no property {word} that could move.");
                state.Tracks.Add(new(Word(xml, "name") ?? "", property, Curve.Read(attribute.Value, property.Read)));
            });
    }

    static string? Word(XElement xml, string name) => xml.Attribute(name)?.Value;
    static float Number(XElement xml, string name) => ValueReader.Numbers(Word(xml, name) ?? "0", 1)[0];
}
