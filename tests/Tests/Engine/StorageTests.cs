/*
 * Checks how bundles, live layouts, the key-value store and the log behave when files are broken,
 * locked, changed or missing. Each test works in a temporary folder of its own, which Dispose
 * deletes. Tests that load bundles by name first point the static Bundles.Folder there, and
 * Dispose sets it back. Zip builds bundles in memory, which are passed on as bytes or written to
 * the folder. Where a failure must be reported, the test counts the errors with TakeErrors.
 */
using System.IO.Compression;
using System.Text;
using Quorlane.Engine;

namespace Quorlane.Tests;

public class StorageTests : EngineTest
{
    readonly string folder = Directory.CreateTempSubdirectory("quorlane-").FullName;
    readonly string contentFolder = Bundles.Folder;

    public override void Dispose()
    {
        Bundles.Folder = contentFolder;
        Directory.Delete(folder, recursive: true);
        base.Dispose();
    }

    static byte[] Zip(params (string Name, string Text)[] files)
    {
        var stream = new MemoryStream();
        // The archive writes its directory when it is disposed, so this block must end before the
        // bytes are taken. ToArray still works on the stream that was closed with it.
        using (var zip = new ZipArchive(stream, ZipArchiveMode.Create))
            foreach (var (name, text) in files)
            {
                using var entry = zip.CreateEntry(name, CompressionLevel.NoCompression).Open();
                entry.Write(Encoding.UTF8.GetBytes(text));
            }
        return stream.ToArray();
    }

    static readonly byte[] good = Zip(("Note.txt", "a long enough text"), ("icons.atlas", "Icon\tatlas-0\t0\t0\tfour\n"), ("Page.png", "no picture"));

    public static TheoryData<string, byte[]?> BrokenBundles => new()
    {
        { "missing", null },
        { "empty", [] },
        { "of another kind", Encoding.UTF8.GetBytes("This is no archive, but long enough to be one.") },
        { "cut short", good[..^40] },
    };

    [Theory, MemberData(nameof(BrokenBundles))]
    public void A_broken_bundle_is_reported_and_holds_nothing(string name, byte[]? data)
    {
        Bundles.Folder = folder;
        if (data != null) File.WriteAllBytes(Path.Combine(folder, name + ".bundle"), data);
        // Loads twice: the failure must be reported once, yet each Load counts. The broken bundle
        // therefore stays loaded after the first Release and goes with the second. The Borrow
        // between them must not leave a count of its own.
        for (int i = 0; i < 2; i++) Assert.Null(Bundles.Load(name).Find<TextAsset>("Note"));
        Assert.Single(TakeErrors());
        Bundles.Release(name);
        Assert.True(Bundles.IsLoaded(name));
        Assert.Null(Bundles.Borrow<TextAsset>(name + "/Note"));
        Bundles.Release(name);
        Assert.False(Bundles.IsLoaded(name));
    }

    [Fact]
    public void A_broken_file_in_a_bundle_harms_no_other()
    {
        var bundle = new Bundle("mixed", good);
        // The capital letters show that names are found regardless of case.
        Assert.Equal("a long enough text", bundle.Find<TextAsset>("NOTE")?.Text);
        Assert.Null(bundle.Find<Sprite>("Icon"));
        Assert.Null(bundle.Find<Texture>("Page"));
        Assert.Equal(2, TakeErrors().Length);
        Assert.Null(bundle.Find<Texture>("Note"));
    }

    [Fact]
    public async Task A_bundle_that_another_program_reads_is_waited_for()
    {
        Bundles.Folder = folder;
        string file = Path.Combine(folder, "held.bundle");
        File.WriteAllBytes(file, good);
        var other = new FileStream(file, FileMode.Open, FileAccess.ReadWrite, FileShare.None);
        var end = Task.Delay(150).ContinueWith(_ => other.Dispose());
        Assert.NotNull(Bundles.Load("held").Find<TextAsset>("Note"));
        // The folder can be deleted only after the other stream has let go of the file.
        await end;
    }

    [Fact]
    public void Living_copies_follow_a_changed_layout_and_keep_their_state()
    {
        Layouts.Prepare();
        Bundles.Folder = folder;
        string file = Path.Combine(folder, "live.bundle");
        File.WriteAllBytes(file, Zip(("Page.layout", "<layout size='100'><text name='A' text='one' at='0 8'/><text name='B' text='two' wrap='no'/></layout>")));
        var page = Layouts.Create("live/Page");
        page.Find("A")!.Position = new(50, 0, 0);
        page.Find("B")!.Get<Label>()!.Text = "changed by the game";

        File.WriteAllBytes(file, Zip(("Page.layout", "<layout size='200'><text name='A' text='new' at='0 8'/><text name='B' text='two'/></layout>")));
        // Both versions are written within moments, so the later time makes sure that their write
        // times differ.
        File.SetLastWriteTimeUtc(file, DateTime.UtcNow.AddSeconds(1));
        LiveContent.Reload();
        // The new size and text come from the file, while the position that the game set stays,
        // since the layout doesn't give one.
        Assert.Equal((200, "new", 50), (page.Rect!.Size.X, page.Find("A")!.Get<Label>()!.Text, page.Find("A")!.Position.X));
        // The game's text outlives the reload, because the file's text for B is 'two' in both
        // versions. Its wrap attribute is gone, so Wrap returns to true.
        Assert.Equal(("changed by the game", true), (page.Find("B")!.Get<Label>()!.Text, page.Find("B")!.Get<Label>()!.Wrap));
    }

    [Fact]
    public void A_store_remembers_what_was_saved()
    {
        string path = Path.Combine(folder, "new", "settings.json");
        var store = new KeyValueStore(path);
        store.Set("int", 7);
        store.Set("float", 0.25f);
        store.Set("text", "門 \"quoted\"");
        Assert.False(File.Exists(path));
        store.Save();
        // Set alone writes nothing, so the second store must still read 7.
        store.Set("int", 8);

        var again = new KeyValueStore(path);
        Assert.Equal((7, 0.25f, "門 \"quoted\""), (again.GetInt("int"), again.GetFloat("float"), again.GetString("text")));
        // A value of another type counts as missing and yields the given default, or 0; 0.25 is
        // not rounded to an int.
        Assert.Equal((0, 3, 5f, "none"), (again.GetInt("float"), again.GetInt("text", 3), again.GetFloat("text", 5), again.GetString("int", "none")));
        Assert.Equal([path], Directory.GetFiles(Path.GetDirectoryName(path)!));
    }

    [Theory]
    [InlineData("{ \"volume\": ")]
    [InlineData("[1, 2]")]
    [InlineData("")]
    [InlineData("\0\0\0\0")]
    [InlineData(null)]
    public void The_good_copy_takes_the_place_of_a_damaged_store(string? damage)
    {
        string path = Path.Combine(folder, "settings.json");
        var store = new KeyValueStore(path);
        store.Set("volume", 5);
        // Writes the copy that the store falls back to after the file is damaged or deleted below.
        store.Save(updatesBackup: true);
        if (damage == null) File.Delete(path);
        else File.WriteAllText(path, damage);

        store = new(path);
        Assert.Equal((5, false), (store.GetInt("volume"), store.IsUnreadable));
        store.Set("volume", 6);
        store.Save();
        Assert.Equal(6, new KeyValueStore(path).GetInt("volume"));
        // The damaged content is kept in a file of its own, even when it is empty. A file that was
        // missing leaves nothing to keep and is no error.
        Assert.Equal(damage == null ? [] : [damage], Directory.GetFiles(folder, "*damaged*").Select(File.ReadAllText));
        Assert.Equal(damage == null ? 0 : 1, TakeErrors().Length);
    }

    /// <summary>A settings file that cannot be read must not be overwritten until the player decides to start anew.</summary>
    /// <param name="isHeld">True if another program locks the intact file for a moment; false if the file is damaged.</param>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void What_cannot_be_read_is_never_overwritten(bool isHeld)
    {
        string path = Path.Combine(folder, "settings.json");
        var store = new KeyValueStore(path);
        store.Set("volume", 5);
        store.Save(updatesBackup: isHeld);
        if (!isHeld) File.WriteAllText(path, "{");
        string before = File.ReadAllText(path);

        store = new(path);
        // While the file is locked, the store must not fall back to its copy, though one exists in
        // this case: the locked file is intact and may be newer. In the other case the resource is
        // null, which using ignores.
        using (isHeld ? File.Open(path, FileMode.Open, FileAccess.ReadWrite, FileShare.None) : null)
            Assert.Equal((0, true), (store.GetInt("volume"), store.IsUnreadable));
        store.Set("volume", 6);
        store.Save();
        // Save must do nothing while the store is unreadable, or the 6 would replace settings that
        // may still be good.
        Assert.Equal(before, File.ReadAllText(path));

        store.Reload();
        // Reload drops the unsaved 6. The file that was locked now gives its 5, and the damaged
        // one still gives nothing.
        Assert.Equal(isHeld ? 5 : 0, store.GetInt("volume"));
        store.BeginAnew();
        store.Save();
        Assert.Equal((0, false), (new KeyValueStore(path).GetInt("volume"), store.IsUnreadable));
        // BeginAnew keeps the old content aside, even that of the intact file.
        Assert.Contains(before, Directory.GetFiles(folder, "*damaged*").Select(File.ReadAllText));
        TakeErrors();
    }

    [Fact]
    public void A_listener_that_fails_harms_nobody_who_writes_to_the_log()
    {
        Action<LogLevel, string> full = (_, _) => throw new IOException("The disk is full."), next = (_, text) => AddNote(text);
        // The failing listener is added first on purpose. A plain call of the event would end at
        // its exception, and next would hear nothing.
        Log.Written += full;
        Log.Written += next;
        Log.Info("heard");
        Log.Written -= full;
        Log.Written -= next;
        Assert.Equal("heard", TakeNotes());
    }
}
