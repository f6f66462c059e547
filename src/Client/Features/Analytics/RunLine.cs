using System.Globalization;

namespace Quorlane.Client.Features.Analytics;

/// <summary>A line of the game core's log, in columns. The first says what it is about, and the second in most lines how many seconds after the run's beginning it was.</summary>
sealed class RunLine(string line)
{
    static readonly PartyBlock deck = new("id name class rarity awake rank level hp_max sp_max exp atk def s_atk s_def speed luck tz tz arm armor ring");
    static readonly PartyBlock status = new("id name level hp_max hp_current sp_max sp_current satiety exp atk def s_atk s_def speed luck arm armor ring status");

    readonly string[] columns = line.Split(',');

    public int? Mode => int.TryParse(columns[0], NumberStyles.Integer, CultureInfo.InvariantCulture, out int mode) ? mode : null;
    public uint Seconds => uint.TryParse(columns[1], NumberStyles.Integer, CultureInfo.InvariantCulture, out uint seconds) ? seconds : 0;

    public bool Has(int column) => column < columns.Length;

    /// <summary>What is no number counts as 0. A column that is missing makes the line worthless.</summary>
    public int this[int column] => Number(columns[column]);

    /// <summary>Who and what the party is made of.</summary>
    public object Deck(int from) => deck.Read(columns, from, [.. columns.Skip(from + deck.Width).Where(item => item != "0").Select(Number)]);

    /// <summary>How the party is.</summary>
    public object Status(int from) => status.Read(columns, from, [.. columns.Skip(from + status.Width).Select(Number)]);

    static int Number(string text) => int.TryParse(text, NumberStyles.Integer, CultureInfo.InvariantCulture, out int number) ? number : 0;

    /// <summary>Columns that tell of a whole party: its number, the same for each of its places, and then items.</summary>
    sealed class PartyBlock(string names)
    {
        const int Places = 4;
        const string Name = "name", Terrains = "tz";

        readonly string[] names = names.Split(' ');

        public int Width => 1 + Places * names.Length;

        /// <summary>A party that is not told whole is told as none.</summary>
        public OrderedDictionary<string, object> Read(string[] columns, int from, int[] items)
        {
            bool isWhole = columns.Length >= from + Width;
            int at = from;
            var block = new OrderedDictionary<string, object> { ["deck_id"] = Next() };
            for (int place = 1; place <= Places; place++)
                foreach (string name in names.Distinct()) block[$"chara{place}_{name}"] = name switch
                {
                    Name => isWhole ? columns[at++] : "",
                    Terrains => (int[])[Next(), Next()],
                    _ => Next(),
                };
            block["item"] = items;
            return block;

            int Next() => isWhole ? Number(columns[at++]) : 0;
        }
    }
}
