using System.Globalization;
using System.Xml.Linq;

namespace Quorlane.Client.Boot;

public sealed partial class Bootstrap
{
    /// <summary>The revision of the source code from which the game was built, and the list of changes, the newest first.</summary>
    public sealed class RevisionInfo
    {
        public sealed record Item(int Revision, DateTime Date, string Message, string User);

        public List<Item> Items { get; } = [];

        /// <summary>The revision number; -1 if it is unknown.</summary>
        public int Revision { get; private set; } = -1;
        public string BuildNumString => BuildVersion.VERSION_STRING;

        public void Parse(string xml)
        {
            var root = XDocument.Parse(xml).Root!;
            Revision = ReadNumber(root, "latestRevision");
            foreach (var item in root.Descendants("item"))
            {
                var date = DateTime.Parse((string?)item.Attribute("date") ?? "", CultureInfo.InvariantCulture);
                Items.Add(new(ReadNumber(item, "revision"), date, ReadText(item, "message"), ReadText(item, "user")));
            }
            Items.Sort((one, other) => other.Revision.CompareTo(one.Revision));
        }

        static string ReadText(XElement parent, string name) => (string?)parent.Element(name) ?? "";
        static int ReadNumber(XElement parent, string name) => int.Parse(ReadText(parent, name), CultureInfo.InvariantCulture);
    }
}
