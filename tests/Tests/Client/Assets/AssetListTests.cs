/*
 * Checks when the game compares its files with the list, when it may skip this, and what it does
 * about damage or a disk that refuses writing. CheckFiles starts the comparison and notes its
 * progress in told, so an empty told means that no file was looked at. The constructor resets the
 * saved state, which makes each test begin like a first start. Folders that a test redirects are
 * static and have to be put back.
 */
using Quorlane.Client.Assets;
using Quorlane.Client.Backend;
using Quorlane.Client.PlayerData;
using Quorlane.Client.Ui.Dialogs;
using Quorlane.Engine;

namespace Quorlane.Tests;

/// <summary>Tests how the game compares its files with the server's list.</summary>
public sealed class AssetListTests : GameDataTest
{
    readonly List<(int Current, int Total)> told = [];

    static SkAssetInfo Info => SkAssetInfo.Instance;

    public AssetListTests()
    {
        Info.ResetForOsAssetDelete();
        Frames();
    }

    /// <summary>
    /// Returns when the check settles, when a dialog opens, or after 2000 rounds. The promise may
    /// therefore still be open, and the caller has to look at its state. The short sleep gives work
    /// outside the frame loop time to finish.
    /// </summary>
    Promise CheckFiles()
    {
        var look = UiaData.Instance.DownloadResources(info => told.Add((info.Current, info.Total)));
        for (int i = 0; i < 2000 && !look.IsSettled && !ScreenLocker.IsOpenCommonDialog; i++)
        {
            Frames();
            Thread.Sleep(1);
        }
        return look;
    }

    [Fact]
    public void Whole_files_are_looked_at_once()
    {
        Assert.True(Info.IsCheckNecessary && UiaData.IsFirstDownload);
        Assert.Empty(SkAssetInfo.GetSavedAssetList());
        Assert.True(CheckFiles().IsResolved);
        Assert.NotEmpty(told);
        Assert.Equal(Info.GetLocalAssetList().Files.Count, SkAssetInfo.GetSavedAssetList().Count);

        // Delete the player's settings. The game must still know which files it has already checked.
        KeyValueStore.Shared.Clear();
        // Makes the server's revision equal to the local one, so that after Reset there is no
        // reason to check again and told stays empty.
        string revision = Info.ServerRevision = Info.Revision;
        Assert.NotEmpty(SkAssetInfo.GetSavedAssetList());
        Info.Reset();
        Assert.Equal((revision, false), (Info.Revision, Info.IsCheckNecessary));
        told.Clear();
        Assert.True(CheckFiles().IsResolved);
        Assert.Empty(told);

        // An unreadable saved list must not stop the game: Reset still has to arrive at the same
        // revision.
        File.WriteAllText(SkAssetInfo.GetAssetListFileName(), "damaged");
        Info.Reset();
        Assert.Equal(revision, Info.Revision);
        WaitForSuccess(Info.CopyStreamingAssetsInternal());
    }

    /// <summary>The game must start if all its files are intact, even if the disk is full.</summary>
    [Fact]
    public void Whole_files_are_enough_where_nothing_can_be_written()
    {
        string usual = Storage.Folder;
        string other = Directory.CreateTempSubdirectory().FullName;
        Storage.Folder = other;
        // A plain file stands where the cache folder should be, so the folder cannot be created
        // and nothing can be saved in it.
        File.WriteAllText(Storage.CacheFolder, "in the way");
        try { Assert.True(CheckFiles().IsResolved && !UiaData.IsFirstDownload); }
        finally { Storage.Folder = usual; }
        Directory.Delete(other, recursive: true);
        TakeErrors();
    }

    [Fact]
    public void Damage_is_told_and_looked_for_again()
    {
        string usual = Bundles.Folder, other = Directory.CreateTempSubdirectory().FullName;
        // This list gives ui.bundle a size of 5 and a hash of "0", which the real file does not
        // match.
        File.WriteAllText(Path.Combine(other, "asset_list_Internal.json"), """
            {"BRENNIK_CURRENT_ASSET_REVISION":"new","files":[{"file":"ui.bundle","hash_value":"0","size":5,"last_updated_at":0}]}
            """);
        // The other folder is in use just while SkData.Open reads the list. The check afterwards
        // compares the usual files with it and finds the damage.
        Bundles.Folder = other;
        SkData.Open();
        Bundles.Folder = usual;
        CheckFiles();
        Assert.True(ScreenLocker.IsOpenCommonDialog);
        // After damage no list may be saved and the check has to stay necessary. Otherwise the
        // next start would take the files for whole.
        Assert.True(Info.IsCheckNecessary && !File.Exists(SkAssetInfo.GetAssetListFileName()));
        Directory.Delete(other, recursive: true);
    }

    [Theory]
    [InlineData(0)]
    [InlineData(1)]
    public void Whoever_has_answered_is_not_asked_for_voices_again(int button)
    {
        KeyValueStore.Shared.Clear();
        Assert.False(UiaData.IsVoiceDownload);
        var asked = UiaData.Instance.ConfirmAndSetVoiceDownload();
        // Thirty frames are enough for a question that needs no answer to settle, as the second
        // call below does. Here the promise has to stay open until a button is pressed.
        Frames(30);
        Assert.False(asked.IsSettled);
        WaitFor(asked, button);
        Assert.Equal(button == 0, UiaData.IsVoiceDownload);
        // Refusing with button 1 has to be remembered as well as agreeing with button 0, so this
        // call settles without a press.
        var again = UiaData.Instance.ConfirmAndSetVoiceDownload();
        Frames(30);
        Assert.True(again.IsSettled);
    }
}
