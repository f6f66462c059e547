using System.Xml;
using System.Xml.Linq;

namespace Quorlane.Engine;

/// <summary>A mistake in a content file, with its place in the file.</summary>
public sealed record LayoutProblem(string File, int Line, string Message)
{
    public override string ToString() => $"{File}({Line}): {Message}";
}

/// <summary>Reads content files as XML in which each element knows its line.</summary>
static class LayoutXml
{
    /// <summary>Returns the root element of a file; null if the file is not valid XML. This is reported as a mistake.</summary>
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

    /// <summary>Reads a part of a file. If there is a mistake in it, the mistake is reported, and reading goes on after that part.</summary>
    public static void Try(string file, XObject where, Action<LayoutProblem> report, Action read)
    {
        try { read(); }
        catch (FormatException error) { report(Problem(file, where, error.Message)); }
    }

    /// <summary>Returns the text of an attribute; null if there is none.</summary>
    public static string? Word(this XElement xml, string name) => xml.Attribute(name)?.Value;

    /// <summary>Returns the number in an attribute; 0 if there is none.</summary>
    public static float Number(this XElement xml, string name) => ValueReader.Numbers(xml.Word(name) ?? "0", 1)[0];
}
