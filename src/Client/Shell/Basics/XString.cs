namespace Quorlane.Client.Shell;

/// <summary>Texts by identifier. An identifier is the hash of the text's name, which is also how messages and tags are named.</summary>
public static partial class XString
{
    /// <summary>What a tag's number is to the reader: good news, bad news or neither.</summary>
    public enum Condition : byte { UP, DOWN, NORMAL, NOT_CHANGE }

    static readonly Dictionary<string, uint> colors = new()
    {
        ["up0"] = 0x00A2F8, ["dw0"] = 0xFF0994, ["stn"] = 0xFFFFFF, ["X"] = 0xC0C0C0, ["P"] = 0xFFCC00, ["Y"] = 0xFFCC00, ["C"] = 0xFF0000, ["E"] = 0xFF0000,
        ["L"] = 0x98FB98, ["A"] = 0x00FFFF, ["B"] = 0x00FFFF, ["G"] = 0x00FFFF, ["I"] = 0x00FFFF, ["N"] = 0x00FFFF, ["D"] = 0xFFFF00, ["F"] = 0xFFFF00, ["W"] = 0xFFFF00,
    };

    public static uint GetStringHash(string p) => SymbolHash.Of(p);

    /// <summary>Without the underscores that a name begins with.</summary>
    public static uint GetStringHashSU(string p) => SymbolHash.Of(p.TrimStart('_'));

    public static TagedString Raw(string str) => new(str);

    /// <summary>The colour (0xRRGGBB) of a colour tag.</summary>
    public static uint GetColorTagRGB(string ch) => colors[ch];

    /// <param name="channel">The text table, one of <see cref="KorvoConst.MessageChannel"/>.</param>
    public readonly partial record struct ID(byte channel, uint idValue)
    {
        public TagedString Get(params KorvoXStringTag[] tags) => new(this, tags);
        public string GetString(params KorvoXStringTag[] tags) => Words.Of(this, tags);
    }

    /// <summary>A text to be shown later: an identifier with the values of its tags, or plain raw text.</summary>
    public readonly record struct TagedString(ID ID, KorvoXStringTag[] Tags, string? RawData = null)
    {
        public TagedString(string str) : this(default, [], str) { }

        /// <summary>The moment from which the text counts, as in "in 3 days"; none when it is not set.</summary>
        public DateTime BaseTime { get; init; }

        public bool IsEmpty => ID.idValue == 0 && RawData == null;

        public string GetString()
        {
            if (ID.idValue == 0) return RawData ?? "";
            if (BaseTime.Year > 2000) Words.CountFrom(BaseTime);
            return ID.GetString(Tags);
        }

        public static implicit operator string(TagedString text) => text.GetString();

        public TagedString WithDateTimes(DateTime baseTime, DateTime targetTime) => WithDateTimes(baseTime, targetTime, "yyyy", "mm", "dd", "hh", "mi", "ss");
        public TagedString WithDateTimesEx(DateTime baseTime, DateTime targetTime) =>
            WithDateTimes(baseTime, targetTime, "year", "month", "day", "hour", "minute", "second");

        public TagedString WithPastTime(DateTime targetTime) => WithDateTimes(targetTime, GameData.GetNow());
        public TagedString WithFutureTime(DateTime targetTime) => WithDateTimes(GameData.GetNow(), targetTime);
        public TagedString WithFutureTimeEx(DateTime targetTime) => WithDateTimesEx(GameData.GetNow(), targetTime);

        TagedString WithDateTimes(DateTime baseTime, DateTime time, params string[] names)
        {
            int[] parts = [time.Year, time.Month, time.Day, time.Hour, time.Minute, time.Second];
            return this with { BaseTime = baseTime, Tags = [.. Tags, .. names.Zip(parts, (name, part) => new KorvoXStringTag(name, part))] };
        }
    }
}
