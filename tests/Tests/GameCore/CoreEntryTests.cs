using System.Formats.Tar;
using System.Reflection;
using Quorlane.Client.Native;
using Quorlane.Engine;
using Quorlane.GameCore;

namespace Quorlane.Tests;

public sealed class CoreEntryTests : IDisposable
{
    readonly KeyValueStore store = KeyValueStore.Shared;
    readonly string folder = Directory.CreateTempSubdirectory().FullName;

    public CoreEntryTests() => KeyValueStore.Shared = new(Path.Combine(folder, "settings.json"));

    public void Dispose()
    {
        KeyValueStore.Shared = store;
        Directory.Delete(folder, recursive: true);
    }

    [Fact]
    public void The_core_has_every_entry_that_the_client_calls()
    {
        var find = typeof(CoreModule).GetMethod(nameof(CoreModule.Find))!;
        var fields = typeof(Bind).GetFields(BindingFlags.Static | BindingFlags.NonPublic);
        var calls = fields.Where(field => field.FieldType.IsSubclassOf(typeof(Delegate))).ToList();
        Assert.True(calls.Count >= 117);
        foreach (var call in calls) Assert.NotNull(find.MakeGenericMethod(call.FieldType).Invoke(null, [call.Name[1..]]));
    }

    [Fact]
    public void A_call_without_its_entry_fails_by_name()
    {
        Assert.Contains("\"NoSuchEntry\"", Assert.Throws<NotSupportedException>(() => CoreModule.Find<Action>("NoSuchEntry")).Message);
        Assert.Contains("\"Time_Update\"", Assert.Throws<NotSupportedException>(() => CoreModule.Find<Action<int>>("Time_Update")).Message);
    }

    [Fact]
    public void The_core_reaches_the_client()
    {
        Bind.Startup();
        Bind.Startup();
        // Connect the client again, because another test may have connected it with its own core.
        Bind.SetupNativeCallback();
        var client = EntryPoints.Core.Client;
        var panic = Assert.Throws<InvalidOperationException>(() => Bind.Debug_Panic("門が閉じた"u8.ToArray()));
        Assert.Equal("Native Panic : 門が閉じた", panic.Message);

        Assert.Equal(1, client.WriteValue("seed", KeptNumber.Write(0xF123456F)));
        Assert.Equal(0xF123456F, (uint)client.ReadValue("seed"));
        Assert.Equal(KeptNumber.Write(0xF123456F), new KeyValueStore(Path.Combine(folder, "settings.json")).GetString("seed"));
        foreach (string other in new[] { "", "7777777", "999999999" })
        {
            KeyValueStore.Shared.Set("seed", other);
            Assert.Equal(1, client.ReadValue("seed"));
        }
        Assert.Equal(1, client.ReadValue("absent"));
    }

    [Fact]
    public void Archives_are_unpacked_into_their_folder_only()
    {
        string archive = Path.Combine(folder, "門.tar"), target = Path.Combine(folder, "中");
        using (var writer = new TarWriter(File.Create(archive)))
        {
            writer.WriteEntry(new PaxTarEntry(TarEntryType.RegularFile, "a/b.txt") { DataStream = new MemoryStream("鍵"u8.ToArray()) });
            writer.WriteEntry(new PaxTarEntry(TarEntryType.RegularFile, "../outside.txt") { DataStream = new MemoryStream([1]) });
        }
        Assert.Equal(Const.Vask2TarErrorCode.FileWriteError, Bind.Vask2TarExtract(archive, target));
        Assert.Equal("鍵", File.ReadAllText(Path.Combine(target, "a", "b.txt")));
        Assert.False(File.Exists(Path.Combine(folder, "outside.txt")));
        Assert.Equal(Const.Vask2TarErrorCode.ArcFileOpenError, Bind.Vask2TarExtract(archive + "x", target));
    }

    [Fact]
    public void The_path_of_a_bundle_travels_whole()
    {
        Assert.Equal(Const.ResultCode.NoError, Bind.KickOffAB("鍵/ab"));
        Assert.Equal("鍵/ab\0"u8, Bind.getKorvoBufferKPILog().AsSpan(0, 7));
        Assert.Throws<ArgumentException>(() => Bind.KickOffAB(new string('a', 50_000)));
    }
}
