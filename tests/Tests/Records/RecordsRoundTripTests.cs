using System.Reflection;

namespace Quorlane.Tests;

/// <summary>Tests rules that hold for all records and table rows.</summary>
public class RecordsRoundTripTests
{
    static readonly Type[] types = [.. typeof(IKorvo).Assembly.GetTypes().Where(type => type.IsClass && type.IsAssignableTo(typeof(IKorvo)))];

    static string NameOf(Type type) => type.FullName!["Quorlane.Records.".Length..].Replace(".DataInfo", "");

    /// <summary>The number of 32-bit words of each record, with the word that identifies it. These sizes must stay the same.</summary>
    static readonly Dictionary<string, int> sizes =
        RecordSizes.All.Split('\n').Select(line => line.Split(' ')).ToDictionary(line => line[0], line => int.Parse(line[1]));

    public static TheoryData<string> Names => new(types.Select(NameOf).Union(sizes.Keys));

    [Theory]
    [MemberData(nameof(Names))]
    public void A_record_comes_back_as_it_was_sent(string name)
    {
        var type = types.Single(type => NameOf(type) == name);
        int words = sizes[name];
        var sent = (IKorvo)Activator.CreateInstance(type)!;
        var received = (IKorvo)Activator.CreateInstance(type)!;
        Fill(sent);

        const int Start = 3;
        uint[] buffer = new uint[Start + words];
        Assert.Equal(Start + words, sent.ExportToKorvoV8Stream(buffer, Start));
        Assert.Equal(sent.GetMagic(), buffer[Start]);
        Assert.Equal(Start + words, received.ImportFromKorvoV8Stream(buffer, Start));
        Assert.Equal(Values(sent), Values(received));

        var fresh = (IKorvo)Activator.CreateInstance(type)!;
        var before = Values(fresh).ToList();
        buffer[Start]++;
        Assert.StartsWith(name, Assert.Throws<KorvoV8.StreamException>(() => fresh.ImportFromKorvoV8Stream(buffer, Start)).Message);
        Assert.Equal(before, Values(fresh));
        Assert.StartsWith(name, Assert.Throws<IndexOutOfRangeException>(() => sent.ExportToKorvoV8Stream(buffer, Start + 1)).Message);
        Assert.StartsWith(name, Assert.Throws<IndexOutOfRangeException>(() => fresh.ImportFromKorvoV8Stream(buffer, buffer.Length)).Message);
    }

    [Fact]
    public void No_two_records_begin_alike() =>
        Assert.Equal(types.Length, types.Select(type => ((IKorvo)Activator.CreateInstance(type)!).GetMagic()).Distinct().Count());

    static FieldInfo[] Fields(object record) => record.GetType().GetFields(BindingFlags.Public | BindingFlags.Instance);

    static IEnumerable<object> Values(object record) =>
        Fields(record).SelectMany(field => field.GetValue(record) is Array array ? array.Cast<object>() : [field.GetValue(record)!]);

    /// <summary>Fills a record with numbers that all differ, as far as the types of the fields allow. No value is 0, because 0 would end a text.</summary>
    internal static void Fill(object record)
    {
        int number = 0;
        foreach (var field in Fields(record))
            if (field.GetValue(record) is not Array array) field.SetValue(record, Next(field.FieldType));
            else
                for (int i = 0; i < array.Length; i++)
                    array.SetValue(Next(field.FieldType.GetElementType()!), (int[])(array.Rank == 1 ? [i] : [i / array.GetLength(1), i % array.GetLength(1)]));

        object Next(Type type)
        {
            number++;
            if (type == typeof(byte)) return (byte)(number % 255 + 1);
            if (type == typeof(sbyte)) return (sbyte)(-1 - number % 128);
            if (type == typeof(short)) return (short)-number;
            if (type == typeof(ushort)) return (ushort)(ushort.MaxValue - number);
            if (type == typeof(char)) return (char)(ushort.MaxValue - number);
            if (type == typeof(int)) return -number;
            if (type == typeof(uint)) return uint.MaxValue - (uint)number;
            if (type == typeof(long)) return long.MinValue + number;
            if (type == typeof(ulong)) return ulong.MaxValue - (ulong)number;
            return number / 2f;
        }
    }
}
