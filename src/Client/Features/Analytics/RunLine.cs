using System.Globalization;

namespace Quorlane.Client.Features.Analytics;

/// <summary>
/// An event of a run, as a line of text from the game core. Column 0 is the kind of event, and column 1 the number of seconds since the run began.
/// </summary>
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

    /// <summary>Returns the party: the members with their levels, attributes and equipment, and the items that the party carries.</summary>
    /// <param name="firstColumn">The column where the data of the party begin. They extend to the end of the line.</param>
    public object Deck(int firstColumn)
    {
        var items = columns.Skip(firstColumn + deck.Width).Where(item => item != "0");
        return deck.Read(columns, firstColumn, [.. items.Select(Number)]);
    }

    /// <summary>Returns the current state of the party: the members with their HP, SP and other values, and the items that the party carries.</summary>
    /// <param name="firstColumn">The column where the data of the party begin. They extend to the end of the line.</param>
    public object Status(int firstColumn) => status.Read(columns, firstColumn, [.. columns.Skip(firstColumn + status.Width).Select(Number)]);

    static int Number(string text) => int.TryParse(text, NumberStyles.Integer, CultureInfo.InvariantCulture, out int number) ? number : 0;

    /// <summary>Reads columns about a party: first the party's index, then the same columns for each of four members.</summary>
    sealed class PartyColumns(string names)
    {
        const int Members = 4;

        readonly string[] names = names.Split(' ');

        public int Width => 1 + Members * names.Length;

        /// <summary>
        /// Reads the columns of the party into a dictionary, whose keys are the field names of the log entry. If the line has too few columns, all numbers are
        /// 0 and all names are empty.
        /// </summary>
        /// <param name="firstColumn">The column that contains the index of the party. The columns of the members follow it.</param>
        /// <param name="items">The items of the party, which become the last field.</param>
        public OrderedDictionary<string, object> Read(string[] columns, int firstColumn, int[] items)
        {
            // Read the columns one after the other. The order of the reads below is the order of the columns.
            var values = new Queue<string>(columns.Skip(firstColumn).Take(Width));
            bool isComplete = values.Count == Width;
            var party = new OrderedDictionary<string, object> { ["deck_id"] = NextNumber() };
            // Each party member has two columns for his terrains, and both are called "tz". They become one field.
            var fieldNames = names.Distinct();
            for (int member = 1; member <= Members; member++)
                foreach (string field in fieldNames) party[$"chara{member}_{field}"] = ReadField(field);
            party["item"] = items;
            return party;

            object ReadField(string field) => field switch
            {
                "name" => NextText(),
                // "tz" stands for the two terrains of a member.
                "tz" => (int[])[NextNumber(), NextNumber()],
                _ => NextNumber(),
            };
            string NextText() => isComplete ? values.Dequeue() : "";
            int NextNumber() => Number(NextText());
        }
    }
}
