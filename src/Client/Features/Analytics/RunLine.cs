using System.Globalization;

namespace Quorlane.Client.Features.Analytics;

/// <summary>An event of a run, as a line of text from the game core. Column 0 is the kind of event, and column 1 the time.</summary>
sealed class RunLine(string line)
{
    static readonly PartyColumns deck = new("id name class rarity awake rank level hp_max sp_max exp atk def s_atk s_def speed luck tz tz arm armor ring");
    static readonly PartyColumns status = new("id name level hp_max hp_current sp_max sp_current satiety exp atk def s_atk s_def speed luck arm armor ring status");

    readonly string[] columns = line.Split(',');

    public int? Mode => int.TryParse(columns[0], NumberStyles.Integer, CultureInfo.InvariantCulture, out int mode) ? mode : null;
    public uint Seconds => uint.TryParse(columns[1], NumberStyles.Integer, CultureInfo.InvariantCulture, out uint seconds) ? seconds : 0;

    public bool Has(int column) => column < columns.Length;

    /// <summary>Returns the number in a column; 0 if the text is not a number. Throws an exception if the line has no such column.</summary>
    public int this[int column] => Number(columns[column]);

    /// <summary>Returns the levels, attributes and equipment of the party's members, and the items that the party carries.</summary>
    /// <param name="firstColumn">The column of the line at which the data of the party begins.</param>
    public object Deck(int firstColumn)
    {
        var items = columns.Skip(firstColumn + deck.Width).Where(item => item != "0");
        return deck.Read(columns, firstColumn, [.. items.Select(Number)]);
    }

    /// <summary>Returns the current HP, SP and other values of the party's members, and the items that the party carries.</summary>
    /// <param name="firstColumn">The column of the line at which the data of the party begins.</param>
    public object Status(int firstColumn) => status.Read(columns, firstColumn, [.. columns.Skip(firstColumn + status.Width).Select(Number)]);

    static int Number(string text) => int.TryParse(text, NumberStyles.Integer, CultureInfo.InvariantCulture, out int number) ? number : 0;

    /// <summary>Reads columns about a party: first the party's index, then the same columns for each of four members.</summary>
    sealed class PartyColumns(string names)
    {
        const int Members = 4;

        readonly string[] names = names.Split(' ');

        public int Width => 1 + Members * names.Length;

        /// <summary>Reads the columns into a dictionary with the field names of the log. If columns are missing, all values are empty or 0.</summary>
        /// <param name="firstColumn">The column with the index of the party.</param>
        public OrderedDictionary<string, object> Read(string[] columns, int firstColumn, int[] items)
        {
            // Each read takes the next column, so the order of the reads below is the order of the columns.
            var values = new Queue<string>(columns.Skip(firstColumn).Take(Width));
            bool isComplete = values.Count == Width;
            var party = new OrderedDictionary<string, object> { ["deck_id"] = NextNumber() };
            // Use each field name only once. Each member has two columns "tz" (terrain), which form one field of the log.
            var fieldNames = names.Distinct();
            for (int member = 1; member <= Members; member++)
                foreach (string field in fieldNames) party[$"chara{member}_{field}"] = ReadField(field);
            party["item"] = items;
            return party;

            object ReadField(string field) => field switch
            {
                "name" => NextText(),
                "tz" => (int[])[NextNumber(), NextNumber()],
                _ => NextNumber(),
            };
            string NextText() => isComplete ? values.Dequeue() : "";
            int NextNumber() => Number(NextText());
        }
    }
}
