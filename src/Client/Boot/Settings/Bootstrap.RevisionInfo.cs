using System.Globalization;
using System.Xml.Linq;

namespace Quorlane.Client.Boot;

public sealed partial class Bootstrap
{
    /// <summary>From which sources this build was made, and what has changed in them, the newest first.</summary>
    public sealed class RevisionInfo
    {
        public sealed record Item(int Revision, DateTime Date, string Message, string User);

        public List<Item> Items { get; } = [];

        /// <summary>-1 when nobody has told it.</summary>
        public int Revision { get; private set; } = -1;
        public string BuildNumString => BuildVersion.VERSION_STRING;

        public void Parse(string xml)
        {
            var root = XDocument.Parse(xml).Root!;
            Revision = Number(root, "latestRevision");
            foreach (var item in root.Descendants("item"))
                Items.Add(new(Number(item, "revision"), DateTime.Parse((string?)item.Attribute("date") ?? "", CultureInfo.InvariantCulture),
                    Text(item, "message"), Text(item, "user")));
            Items.Sort((one, other) => other.Revision.CompareTo(one.Revision));
        }

        static string Text(XElement at, string name) => (string?)at.Element(name) ?? "";
        static int Number(XElement at, string name) => int.Parse(Text(at, name), CultureInfo.InvariantCulture);
    }
}
