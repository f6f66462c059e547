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
}
