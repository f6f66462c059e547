using System.Formats.Tar;
using System.IO.Compression;
using System.Security.Cryptography;
using System.Text;
using System.Text.Json.Nodes;
using Quorlane.Client;
using Quorlane.Client.Assets;
using Quorlane.Client.Assets.Delivery;
using Quorlane.Client.Backend;
using Quorlane.Client.PlayerData;
using Quorlane.Client.Ui.Dialogs;
using Quorlane.Engine;

namespace Quorlane.Tests;

/// <summary>Tests new content that the game gets from a folder. If a step fails, the game must still have all of the old content or all of the new.</summary>
public sealed class DeliveryTests : GameDataTest
{
    readonly string source = Directory.CreateTempSubdirectory("source").FullName;

    static SkAssetInfo Info => SkAssetInfo.Instance;
    static string? Note => Bundles.Find<TextAsset>("parcel/Note")?.Text;

    public DeliveryTests()
    {
        SkAssetPackInfo.CreateInstance(true);
        KeyValueStore.Shared.Set(SkData.ContentSource, source);
        Frames();
    }

    public override void Dispose()
    {
        WaitWithoutErrors(Quorlane.Client.Assets.Delivery.Deliveries.Delete().AsPromise());
        Directory.Delete(source, recursive: true);
        base.Dispose();
    }

    [Fact]
    public void New_content_comes_changes_and_goes()
    {
        WriteDelivery("one");
        Assert.True(StartGame());
        Assert.Equal(("one", false), (Note, Info.IsCheckNecessary));

        WriteDelivery("two");
        Assert.True(StartGame());
        Assert.Equal("two", Note);
        Assert.Single(SkAssetInfo.DownloadedFiles.Names);

        // The next start of the program must find the delivered content by itself.
        Bundles.Delivered = new Dictionary<string, string>();
        SkAssetInfo.UseDelivered();
        Assert.Single(Bundles.Delivered);
        File.Delete(SkAssetInfo.DownloadedFiles.PathOf(SkAssetInfo.DownloadedFiles.Names.Single()));
        Assert.True(SkAssetSimpleCheck.IsDownloadRequired(withVoices: true));
        Assert.True(StartGame());
        Assert.Single(SkAssetInfo.DownloadedFiles.Names);

        // A complete check of the files must find a single wrong byte.
        string kept = SkAssetInfo.DownloadedFiles.PathOf(SkAssetInfo.DownloadedFiles.Names.Single());
        byte[] good = File.ReadAllBytes(kept);
        File.WriteAllBytes(kept, [.. good[..40], 1, .. good[41..]]);
        UiaData.SetNextForceCheckDownloadRescources();
        Info.Reset();
        Assert.True(StartGame());
        Assert.Equal(good, File.ReadAllBytes(kept));

        // While the source folder is missing, the delivered content must stay.
        Directory.Move(source, source + "-away");
        Assert.True(StartGame());
        Assert.Equal("two", Note);
        Directory.Move(source + "-away", source);

        KeyValueStore.Shared.Remove(SkData.ContentSource);
        Assert.True(StartGame());
        Assert.Empty(SkAssetInfo.DownloadedFiles.Names);
        Assert.Empty(Bundles.Delivered);
    }

    [Fact]
    public void What_came_with_the_game_takes_its_old_place_again()
    {
        WriteDelivery("one", name: "tips.bundle");
        Assert.True(StartGame());
        Assert.Equal("tips", Assert.Single(Bundles.Delivered).Key);
        KeyValueStore.Shared.Remove(SkData.ContentSource);
        Assert.True(StartGame());
        Assert.Equal((0, false), (Bundles.Delivered.Count, Info.IsCheckNecessary));
    }

    [Fact]
    public void Whoever_comes_back_to_the_game_hears_of_new_content()
    {
        WriteDelivery("one");
        Assert.True(StartGame());
        Assert.True(WaitWithoutErrors(UiaData.Instance.sk.GetFriendsLimit()));
        WriteDelivery("two");
        Assert.True(WaitWithoutErrors(UiaData.Instance.sk.GetFriendsLimit()));
        // The game asks for the time before steps that must not be interrupted, such as entering a dungeon. So this request must report the new content.
        var asked = UiaData.Instance.AdjustClientTime();
        for (int i = 0; i < 100 && Scenes.FindComponent<CommonDialog>() == null; i++) Frames();
        Assert.Equal(Words.Of(MESSAGE_MD_BOOTSTRAP.BRENNIK_DIALOG_MSG_ASSET_CHANGED).Split('\n')[0], Scenes.FindComponent<CommonDialog>()!.m_textTitleText.Text);
        Assert.False(asked.IsSettled);
        // After the message the request is cancelled, so that its caller does not show another message.
        Scenes.FindComponent<CommonDialog>()!.Close(0);
        for (int i = 0; i < 100 && !asked.IsSettled; i++) Frames();
        Assert.IsAssignableFrom<OperationCanceledException>(asked.Error);
        Frames();
        TakeErrors();
    }

    public static TheoryData<string> Mishaps => ["missing", "cut short", "no archive", "no sum", "no room", "no room for the list", "gone since the title"];

    [Theory, MemberData(nameof(Mishaps))]
    public void Whatever_fails_leaves_what_there_was(string mishap)
    {
        WriteDelivery("one");
        Assert.True(StartGame());
        string file = Path.Combine(source, "parcel.bundle"), before = Info.Revision;
        WriteDelivery("two", mishap == "no archive" ? "This is none."u8.ToArray() : null, mishap == "no sum" ? "../../evil" : null);
        byte[] good = File.ReadAllBytes(file);
        if (mishap == "missing") File.Delete(file);
        if (mishap == "cut short") File.WriteAllBytes(file, good[..^9]);
        string store = SkAssetInfo.GetLocalCacheDir(), away = store + "-away", list = SkAssetInfo.GetAssetListFileName() + ".new";
        if (mishap == "no room for the list") Directory.CreateDirectory(list);
        if (mishap == "no room")
        {
            Directory.Move(store, away);
            File.WriteAllText(store, "in the way");
        }
        Assert.False(StartGame(() =>
        {
            if (mishap == "gone since the title") Directory.Move(source, source + "-away");
        }));
        if (mishap == "gone since the title") Directory.Move(source + "-away", source);
        if (mishap == "no room for the list") Directory.Delete(list);
        if (mishap == "no room")
        {
            File.Delete(store);
            Directory.Move(away, store);
        }
        Assert.Equal(("one", before), (Note, Info.Revision));
        SkAssetInfo.UseDelivered();
        Assert.True(File.Exists(Bundles.Delivered.Values.Single()));

        WriteDelivery("two");
        Assert.True(StartGame());
        Assert.Equal("two", Note);
        Assert.Single(SkAssetInfo.DownloadedFiles.Names);
        TakeErrors();
    }

    /// <summary>If a new list is not valid, the files from the earlier list must stay. This is also true while the game checks all its files.</summary>
    [Fact]
    public void A_list_that_makes_no_sense_is_none()
    {
        WriteDelivery("one");
        Assert.True(StartGame());
        File.WriteAllText(Path.Combine(source, "asset_list_Internal.json"), """{"BRENNIK_CURRENT_ASSET_REVISION":"2","files":[5]}""");
        UiaData.SetNextForceCheckDownloadRescources();
        Assert.True(StartGame());
        SkAssetInfo.UseDelivered();
        Assert.Equal("one", Note);
    }

    [Theory]
    [InlineData("""<layout><text text="灯"/></layout>""", true)]
    [InlineData("""<layout component="PartOfTomorrow"/>""", false)]
    [InlineData("""<layout><lantern/></layout>""", false)]
    [InlineData("""<layout idfield="Id"/>""", false)]
    [InlineData("""<layout><use layout="parcel/Tomorrow"/></layout>""", false)]
    [InlineData("""<layout><use layout="parcel/Lantern"/></layout>""", false)]
    [InlineData("<lay", false)]
    public void New_layouts_are_read_before_anybody_sees_them(string layout, bool isGood)
    {
        string file = Path.Combine(source, "parcel.bundle");
        bool isLoaded = Bundles.IsLoaded("parcel");
        File.WriteAllBytes(file, Zip("two", layout));
        Assert.Equal(isGood, ContentCheck.FindErrors(new Dictionary<string, string> { ["parcel"] = file }).Count == 0);
        Assert.Equal(isGood, TakeErrors().Length == 0);
        Assert.Equal(isLoaded, Bundles.IsLoaded("parcel"));
    }

    [Fact]
    public void What_would_take_all_memory_is_not_even_unpacked()
    {
        const int SizeInList = 24;
        string file = Path.Combine(source, "parcel.bundle");
        byte[] zip = Zip("two");
        BitConverter.GetBytes(int.MaxValue).CopyTo(zip, zip.AsSpan().IndexOf("PK\u0001\u0002"u8) + SizeInList);
        File.WriteAllBytes(file, zip);
        Assert.NotEmpty(ContentCheck.FindErrors(new Dictionary<string, string> { ["parcel"] = file }));
        TakeErrors();
    }

    [Fact]
    public void What_the_game_opens_has_to_stay_there()
    {
        string file = Path.Combine(source, "tomorrow.bundle");
        File.WriteAllBytes(file, Zip("two"));
        Assert.NotEmpty(ContentCheck.FindErrors(new Dictionary<string, string> { ["main"] = file }));
        TakeErrors();

        File.Copy(Path.Combine(Bundles.Folder, "main.bundle"), file, overwrite: true);
        Assert.Empty(ContentCheck.FindErrors(new Dictionary<string, string> { ["main"] = file }));
        using (var zip = ZipFile.Open(file, ZipArchiveMode.Update))
        {
            zip.GetEntry("GameMain.layout")!.Delete();
            using var entry = zip.CreateEntry("GameMain.layout").Open();
            entry.Write("<layout/>"u8);
        }
        Assert.Contains("GameMain", Assert.Single(ContentCheck.FindErrors(new Dictionary<string, string> { ["main"] = file })));
        TakeErrors();
    }

    /// <summary>The game refuses such content once, and does not report it again.</summary>
    [Fact]
    public void What_this_game_cannot_read_is_refused()
    {
        WriteDelivery("one");
        Assert.True(StartGame());
        WriteDelivery("two", Zip("two", """<layout component="PartOfTomorrow"/>"""));
        Assert.False(StartGame());
        Assert.NotEmpty(TakeErrors());
        SkAssetInfo.Begin();
        Assert.True(StartGame());
        Assert.Equal("one", Note);
        WriteDelivery("three");
        Assert.True(StartGame());
        Assert.Equal("three", Note);
    }

    [Fact]
    public void The_first_start_of_a_newer_game_refuses_once_and_for_all_too()
    {
        WriteDelivery("one");
        Assert.True(StartGame());
        string list = SkAssetInfo.GetAssetListFileName();
        var older = JsonNode.Parse(File.ReadAllText(list))!;
        older["came_with"] = "older";
        foreach (var file in older["files"]!.AsArray()) file!["size"] = 1;
        File.WriteAllText(list, older.ToJsonString());
        Info.Reset();
        WriteDelivery("two", Zip("two", """<layout component="PartOfTomorrow"/>"""));
        Assert.False(StartGame());
        Assert.True(StartGame());
        TakeErrors();
    }

    /// <summary>
    /// Only a start of the game shows whether the title works with new content. After two failed starts in a row, the game goes back to its own
    /// content. Closing the game once before its title opens must change nothing.
    /// </summary>
    [Fact]
    public void What_keeps_the_title_from_standing_goes_back()
    {
        WriteDelivery("one");
        Assert.True(StartGame());
        SkAssetInfo.Begin();
        SkAssetInfo.Begin();
        SkAssetInfo.ResetFailedStarts();
        SkAssetInfo.Begin();
        SkAssetInfo.Begin();
        Assert.Single(Bundles.Delivered);
        Assert.Equal("one", Note);
        SkAssetInfo.Begin();
        Assert.Empty(Bundles.Delivered);
        Assert.Null(Note);
        Assert.True(StartGame());
        Assert.Empty(SkAssetInfo.DownloadedFiles.Names);
        WriteDelivery("two");
        Assert.True(StartGame());
        Assert.Equal("two", Note);
    }

    /// <summary>If the game is killed during a delivery, it can leave half a file and half a list.</summary>
    [Fact]
    public void An_end_in_the_midst_leaves_what_there_was()
    {
        WriteDelivery("one");
        Assert.True(StartGame());
        WriteDelivery("two");
        File.WriteAllText(SkAssetInfo.DownloadedFiles.PathOf("0123.part"), "half a fi");
        File.WriteAllText(SkAssetInfo.GetAssetListFileName() + ".new", "half a li");
        SkAssetInfo.UseDelivered();
        LiveContent.Reload();
        Assert.Equal("one", Note);
        Assert.True(StartGame());
        Assert.Equal("two", Note);
        Assert.Single(SkAssetInfo.DownloadedFiles.Names);
    }

    /// <summary>If the game cannot use an archive, it gets the files one by one. This only takes longer.</summary>
    [Theory]
    [InlineData("parcel.bundle", true)]
    [InlineData("deep/parcel.bundle", true)]
    [InlineData("../parcel.bundle", false)]
    [InlineData("/parcel.bundle", false)]
    public void Archives_bring_files_together(string name, bool isGood)
    {
        WriteDelivery("one");
        byte[] parcel = File.ReadAllBytes(Path.Combine(source, "parcel.bundle"));
        using (var writer = new TarWriter(File.Create(Path.Combine(source, $"{SkAssetInfo.GetAssetName()}_pack0_1.tar"))))
            writer.WriteEntry(new UstarTarEntry(TarEntryType.RegularFile, name) { DataStream = new MemoryStream(parcel) });
        if (isGood) File.Delete(Path.Combine(source, "parcel.bundle"));
        Assert.True(StartGame());
        Assert.Equal("one", Note);
        Assert.Equal(isGood, SkAssetPackInfo.Instance.GetPackRevision("0") != "");
        Assert.False(Directory.Exists(SkAssetPackInfo.GetLocalPackDir()));
        Assert.Equal(!isGood, SkAssetPackInfo.Instance.GetDownloadablePackIds(["0", "v0"]).Contains("0"));
    }

    /// <summary>
    /// Writes a delivery to the source folder: a parcel, and a list with this parcel and all files that came with the game. By its name, the parcel can
    /// replace one of these files.
    /// </summary>
    void WriteDelivery(string text, byte[]? parcel = null, string? sum = null, string name = "parcel.bundle")
    {
        var list = JsonNode.Parse(File.ReadAllText(Path.Combine(Bundles.Folder, "asset_list_Internal.json")))!;
        parcel ??= Zip(text);
        File.WriteAllBytes(Path.Combine(source, name), parcel);
        list["files"]!.AsArray().RemoveAll(file => (string?)file!["file"] == name);
        list["files"]!.AsArray().Add(new JsonObject
        {
            ["file"] = $"/some/folder/{name}", ["hash_value"] = sum ?? Convert.ToHexStringLower(MD5.HashData(parcel)), ["size"] = parcel.Length, ["last_updated_at"] = int.MaxValue,
        });
        list["BRENNIK_CURRENT_ASSET_REVISION"] = text + sum + parcel.Length;
        File.WriteAllText(Path.Combine(source, "asset_list_Internal.json"), list.ToJsonString());
    }

    static byte[] Zip(string text, string? layout = null)
    {
        var stream = new MemoryStream();
        using (var zip = new ZipArchive(stream, ZipArchiveMode.Create))
        {
            using (var entry = zip.CreateEntry("Note.txt").Open()) entry.Write(Encoding.UTF8.GetBytes(text));
            if (layout != null) using (var entry = zip.CreateEntry("Lantern.layout").Open()) entry.Write(Encoding.UTF8.GetBytes(layout));
        }
        return stream.ToArray();
    }

    /// <summary>Opens the title and enters the game, with all deliveries on the way. Returns false if the player got an error message.</summary>
    /// <param name="atTitle">Called between the title and the way into the game; null for nothing.</param>
    static bool StartGame(Action? atTitle = null)
    {
        SkData.Open();
        bool isGood = WaitWithoutErrors(UiaData.Instance.CheckPlayerStatusForTitle());
        SkAssetInfo.ResetFailedStarts();
        atTitle?.Invoke();
        isGood &= WaitWithoutErrors(UiaData.Instance.PackDownload(["0"], null));
        isGood &= WaitWithoutErrors(UiaData.Instance.DownloadResources(null));
        return isGood;
    }

    static bool WaitWithoutErrors(Promise promise)
    {
        bool isGood = true;
        for (int i = 0; i < 5000 && !promise.IsSettled; i++)
        {
            Frames();
            Thread.Sleep(1);
            if (Scenes.FindComponent<CommonDialog>() is not { } notice) continue;
            isGood = false;
            notice.Close(0);
        }
        Assert.True(promise.IsResolved);
        return isGood;
    }
}
