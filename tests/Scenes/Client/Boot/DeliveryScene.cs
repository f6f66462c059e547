/*
 * Writes changed revisions of the boot bundle into a temporary folder, which is set as the game's
 * content source, and checks what the game does with them on entering. A round consists of Offer,
 * EnterAgain, an Answer if a dialog is expected, and WayIsOpen, which looks for "boot" in
 * Bundles.Delivered. The first two rounds must leave the game as it was and the third must change
 * it. Clearing the cache at the end has to bring the old words back.
 */
using System.IO.Compression;
using System.Security.Cryptography;
using System.Text.Json.Nodes;
using Quorlane.Client.Backend;
using Quorlane.Client.Boot;
using Quorlane.Engine;

namespace Quorlane.TestScenes;

/// <summary>Delivers a new version of the title's texts when the game starts: first too large for the disk, then damaged, and then intact.</summary>
sealed class DeliveryScene : GameScene
{
    const int Yes = 0, No = 1;
    /// <summary>
    /// Words must stand in Title.layout exactly like this. Otherwise Offer replaces nothing, and
    /// the check for the new title cannot succeed.
    /// </summary>
    const string Words = "画面をタップして、門をひらく", NewWords = "新しい門が、ひらいています";

    readonly string source = Directory.CreateTempSubdirectory("source").FullName;

    public DeliveryScene()
    {
        // The huge size is written into the list alone, while the bundle keeps its real length, so
        // the disk need not hold such a file.
        Do("offer more than fits", () => Offer("too much", size: 9_000_000_000_000));
        EnterAgain();
        Answer("no room", No);
        WayIsOpen("the game goes on without it", isNew: false);

        // The sum has the 32 digits of an MD5 value but does not belong to the bundle, so the
        // damage must be noticed by comparing the two.
        Do("offer something broken", () => Offer("broken", sum: new('0', 32)));
        EnterAgain();
        Answer("broken", Yes);
        WayIsOpen("the game goes on as it was", isNew: false);

        // Without a size or a sum, Offer enters the real ones. No dialog is expected this time, so
        // no Answer follows.
        Do("offer it whole", () => Offer("whole"));
        EnterAgain();
        WayIsOpen("the new words are there", isNew: true);
        ReturnToTitle();
        Wait(0.5f);
        Check("the title has them", () => Find("Prompt/Text").Get<Label>()!.Text == NewWords);
        Look("new title");

        Tap("CacheClear");
        for (int i = 0; i < 2; i++) Answer($"delete it {i + 1}", Yes);
        Until("the old words are back", () => Boot is { IsTitleReady: true } && Find("Prompt/Text").Get<Label>()!.Text == Words);
        Check("nothing is left", () => Bundles.Delivered.Count == 0);
    }

    static Bootstrap? Boot => BootstrapBase.Instance as Bootstrap;

    protected override void Open()
    {
        base.Open();
        KeyValueStore.Shared.Set(SkData.ContentSource, source);
        // Until the first Offer, the source holds the game's own list unchanged.
        File.Copy(Path.Combine(Bundles.Folder, "asset_list_Internal.json"), Path.Combine(source, "asset_list_Internal.json"), overwrite: true);
    }

    void ReturnToTitle()
    {
        Do("go to the title", () => Client.Shell.GameSceneManager.Instance.RestartApplication(false));
        Until("the title can be touched", () => Boot is { IsTitleReady: true });
    }

    void EnterAgain()
    {
        ReturnToTitle();
        Tap("Start");
    }

    /// <summary>
    /// Takes whichever BootstrapDialog is open, and picture merely names the steps. The last wait
    /// gives the dialog time to go, so that a following Answer does not meet the same one again.
    /// </summary>
    void Answer(string picture, int button)
    {
        Until($"{picture}: told", () => Scenes.FindComponent<BootstrapDialog>() != null);
        Wait(1);
        Look(picture);
        Do($"answer {button}", () => Scenes.FindComponent<BootstrapDialog>()!.OnButtonClick(button));
        Wait(0.4f);
    }

    /// <summary>
    /// Compares in both directions: a refused bundle that was taken after all fails the check, just
    /// like a good one that is missing.
    /// </summary>
    void WayIsOpen(string what, bool isNew)
    {
        Until("the way is open", () => Boot!.StartPanel.ActiveInTree);
        Check(what, () => isNew == Bundles.Delivered.ContainsKey("boot"));
        Wait(0.5f);
    }

    /// <summary>Offers a new revision of the game's files, in which only the file with the title's text differs.</summary>
    void Offer(string revision, long? size = null, string? sum = null)
    {
        // Starts from the game's own bundle again, so nothing of an earlier offer remains in it.
        string boot = Path.Combine(source, "boot.bundle");
        File.Copy(Path.Combine(Bundles.Folder, "boot.bundle"), boot, overwrite: true);
        using (var bundle = ZipFile.Open(boot, ZipArchiveMode.Update))
        {
            var title = bundle.GetEntry("Title.layout")!;
            using var reader = new StreamReader(title.Open());
            string changed = reader.ReadToEnd().Replace(Words, NewWords);
            // The entry cannot be deleted while its stream is open, so the reader is closed here
            // and not at the end of the block.
            reader.Dispose();
            title.Delete();
            // Declared inside the block, the writer is closed before the archive, and its text
            // reaches the entry before the bundle is saved.
            using var writer = new StreamWriter(bundle.CreateEntry("Title.layout").Open());
            writer.Write(changed);
        }
        var list = JsonNode.Parse(File.ReadAllText(Path.Combine(Bundles.Folder, "asset_list_Internal.json")))!;
        var entry = list["files"]!.AsArray().First(file => (string?)file!["file"] == "boot.bundle")!;
        // The sum and the length are taken after the block has closed the archive, because the
        // file on disk is complete only then.
        entry["hash_value"] = sum ?? Convert.ToHexStringLower(MD5.HashData(File.ReadAllBytes(boot)));
        entry["size"] = size ?? new FileInfo(boot).Length;
        // The largest int makes the entry at least as new as any other date of that type.
        entry["last_updated_at"] = int.MaxValue;
        list["BRENNIK_CURRENT_ASSET_REVISION"] = revision;
        File.WriteAllText(Path.Combine(source, "asset_list_Internal.json"), list.ToJsonString());
    }
}
