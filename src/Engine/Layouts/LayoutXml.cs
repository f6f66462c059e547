using System.Xml;
using System.Xml.Linq;

namespace Quorlane.Engine;

/// <summary>Something wrong in a content file, told so that its author finds it.</summary>
public sealed record LayoutProblem(string File, int Line, string Message)
{
    public override string ToString() => $"{File}({Line}): {Message}";
}

/// <summary>Reads content files so that every element knows its line.</summary>
static class LayoutXml
{
    public static XElement? Parse(string text, string file, Action<LayoutProblem> report)
    {
        try { return XDocument.Parse(text, LoadOptions.SetLineInfo).Root; }
        catch (XmlException error)
        {
            report(new(file, error.LineNumber, error.Message));
            return null;
        }
    }

    public static LayoutProblem Problem(string file, XObject at, string message) => new(file, ((IXmlLineInfo)at).LineNumber, message);

    /// <summary>Reads one thing. When it is wrong, that is reported and the rest goes on without it.</summary>
    public static void Try(string file, XObject where, Action<LayoutProblem> report, Action read)
    {
        try { read(); }
        catch (FormatException error) { report(Problem(file, where, error.Message)); }
    }

    public static string? Word(this XElement xml, string name) => xml.Attribute(name)?.Value;

    /// <summary>The number under a name, or 0.</summary>
    public static float Number(this XElement xml, string name) => ValueReader.Numbers(xml.Word(name) ?? "0", 1)[0];
}
