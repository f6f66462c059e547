namespace Quorlane.Client.Shell;

/// <summary>Finds texts by their identifiers. The identifier is the hash of the text's name.</summary>
public static partial class XString
{
    /// <summary>How a number in a text is coloured: as good news, as bad news, as neutral, or like the surrounding text.</summary>
    public enum Condition : byte { UP, DOWN, NORMAL, NOT_CHANGE }

    static readonly Dictionary<string, uint> colors = new()
    {
        ["up0"] = 0x00A2F8, ["dw0"] = 0xFF0994, ["stn"] = 0xFFFFFF, ["X"] = 0xC0C0C0, ["P"] = 0xFFCC00, ["Y"] = 0xFFCC00, ["C"] = 0xFF0000, ["E"] = 0xFF0000,
        ["L"] = 0x98FB98, ["A"] = 0x00FFFF, ["B"] = 0x00FFFF, ["G"] = 0x00FFFF, ["I"] = 0x00FFFF, ["N"] = 0x00FFFF, ["D"] = 0xFFFF00, ["F"] = 0xFFFF00, ["W"] = 0xFFFF00,
    };

    public static uint GetStringHash(string p) => SymbolHash.Of(p);

    /// <summary>Returns the hash of a name without the underscores at its beginning.</summary>
    public static uint GetStringHashSU(string p) => SymbolHash.Of(p.TrimStart('_'));

    public static TagedString Raw(string str) => new(str);

    /// <summary>Returns the colour that a colour tag stands for, as 0xRRGGBB.</summary>
    public static uint GetColorTagRGB(string ch) => colors[ch];

    /// <param name="channel">The table that contains the text, one of <see cref="KorvoConst.MessageChannel"/>.</param>
    public readonly partial record struct ID(byte channel, uint idValue)
    {
        public TagedString Get(params KorvoXStringTag[] tags) => new(this, tags);
        public string GetString(params KorvoXStringTag[] tags) => Words.Of(this, tags);
    }

    /// <summary>A text that will be shown later. It has an identifier with the values of its tags, or only a plain text.</summary>
    public readonly record struct TagedString(ID ID, KorvoXStringTag[] Tags, string? RawData = null)
    {
        public TagedString(string str) : this(default, [], str) { }

        /// <summary>The time from which texts such as "in 3 days" count. All other texts need none, and have the default value here.</summary>
        public DateTime BaseTime { get; init; }

        public bool IsEmpty => ID.idValue == 0 && RawData == null;

        public string GetString()
        {
            if (ID.idValue == 0) return RawData ?? "";
            // If no base time was set, its year is 1.
            bool hasBaseTime = BaseTime.Year > 2000;
            if (hasBaseTime) Words.SetReferenceTime(BaseTime);
            return ID.GetString(Tags);
        }

        public static implicit operator string(TagedString text) => text.GetString();

        public TagedString WithDateTimes(DateTime baseTime, DateTime targetTime) => WithDateTimes(baseTime, targetTime, "yyyy", "mm", "dd", "hh", "mi", "ss");
        /// <summary>Like <see cref="WithDateTimes(DateTime, DateTime)"/>, for texts whose tags have long names, such as "year" instead of "yyyy".</summary>
        public TagedString WithDateTimesEx(DateTime baseTime, DateTime targetTime) =>
            WithDateTimes(baseTime, targetTime, "year", "month", "day", "hour", "minute", "second");

        /// <summary>Sets the values for a text such as "3 days ago". It counts from the past time until now.</summary>
        public TagedString WithPastTime(DateTime targetTime) => WithDateTimes(baseTime: targetTime, targetTime: GameData.GetNow());
        /// <summary>Sets the values for a text such as "in 3 days". It counts from now until the future time.</summary>
        public TagedString WithFutureTime(DateTime targetTime) => WithDateTimes(baseTime: GameData.GetNow(), targetTime);
        public TagedString WithFutureTimeEx(DateTime targetTime) => WithDateTimesEx(GameData.GetNow(), targetTime);

        TagedString WithDateTimes(DateTime baseTime, DateTime time, params string[] names)
        {
            int[] parts = [time.Year, time.Month, time.Day, time.Hour, time.Minute, time.Second];
            return this with { BaseTime = baseTime, Tags = [.. Tags, .. names.Zip(parts, (name, part) => new KorvoXStringTag(name, part))] };
        }
    }
}
