/*
 * Checks the link between the client's delegates and the core's entry points, in both directions.
 * Reflection pairs the delegate fields of Bind with CoreModule.Find, and Bind.Startup then lets
 * the core call back through EntryPoints.Core.Client. Those calls use the shared KeyValueStore,
 * which is swapped for one in a temporary folder while a test runs.
 */
using System.Reflection;
using Quorlane.Client.Native;
using Quorlane.Client.Shell;
using Quorlane.Engine;
using Quorlane.GameCore;

namespace Quorlane.Tests;

public sealed class CoreEntryTests : IDisposable
{
    /// <summary>
    /// Field initialisers run before the constructor body, so this still holds the previous store,
    /// which Dispose puts back.
    /// </summary>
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
        var calls = typeof(Bind).GetFields(BindingFlags.Static | BindingFlags.NonPublic).Where(field => field.FieldType.IsSubclassOf(typeof(Delegate))).ToList();
        Assert.True(calls.Count >= 105);
        // The lookup name is the field name without its first character, and the field's own type
        // serves as the signature.
        foreach (var call in calls) Assert.NotNull(find.MakeGenericMethod(call.FieldType).Invoke(null, [call.Name[1..]]));
    }

    [Fact]
    public void A_call_without_its_entry_fails_by_name()
    {
        Assert.Contains("\"NoSuchEntry\"", Assert.Throws<NotSupportedException>(() => CoreModule.Find<Action>("NoSuchEntry")).Message);
        // A known name with the wrong signature must fail too.
        Assert.Contains("\"Time_Update\"", Assert.Throws<NotSupportedException>(() => CoreModule.Find<Action<int>>("Time_Update")).Message);
    }

    [Fact]
    public void The_core_reaches_the_client()
    {
        Bind.Startup();
        Bind.Startup();
        var client = EntryPoints.Core.Client;
        Assert.Equal("Native Panic : 門が閉じた", Assert.Throws<InvalidOperationException>(() => Bind.Debug_Panic("門が閉じた"u8.ToArray())).Message);

        Assert.Equal(1, client.WriteValue("seed", KeptNumber.Write(0xF123456F)));
        Assert.Equal(0xF123456F, (uint)client.ReadValue("seed"));
        Assert.Equal(KeptNumber.Write(0xF123456F), new KeyValueStore(Path.Combine(folder, "settings.json")).GetString("seed"));
        // Unreadable texts give 1, just like an absent key.
        foreach (string other in new[] { "", "7777777", "999999999" })
        {
            KeyValueStore.Shared.Set("seed", other);
            Assert.Equal(1, client.ReadValue("seed"));
        }
        Assert.Equal(1, client.ReadValue("absent"));
    }
}
