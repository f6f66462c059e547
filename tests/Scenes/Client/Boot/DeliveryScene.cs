using System.Security.Cryptography;
using System.Text.Json.Nodes;
using Quorlane.Client.Backend;
using Quorlane.Client.Boot;
using Quorlane.Engine;

namespace Quorlane.TestScenes;

/// <summary>New content on the way into the game: too much for the disk, then broken, then whole.</summary>
sealed class DeliveryScene : GameScene
{
    const int Yes = 0, No = 1;

    readonly string source = Directory.CreateTempSubdirectory("source").FullName;

    public DeliveryScene()
    {
        Do("offer more than fits", () => Offer("too much", size: 9_000_000_000_000));
        EnterAgain();
        Answer("no room", No);
        WayIsOpen("the game goes on without it", isNew: false);

        Do("offer something broken", () => Offer("broken", sum: new('0', 32)));
        EnterAgain();
        Answer("broken", Yes);
        WayIsOpen("the game goes on as it was", isNew: false);

        Do("offer it whole", () => Offer("whole"));
        EnterAgain();
        WayIsOpen("the new content is there", isNew: true);
    }

    static Bootstrap? Boot => BootstrapBase.Instance as Bootstrap;

    protected override void Open()
    {
        base.Open();
        KeyValueStore.Shared.Set(SkData.ContentSource, source);
        File.Copy(Path.Combine(Bundles.Folder, "asset_list_Internal.json"), Path.Combine(source, "asset_list_Internal.json"), overwrite: true);
    }

    void EnterAgain()
    {
        Do("go to the title", () => Client.Shell.GameSceneManager.Instance.RestartApplication(false));
        Until("the title can be touched", () => Boot is { IsTitleReady: true });
        Tap("Start");
    }

    void Answer(string picture, int button)
    {
        Until($"{picture}: told", () => Scenes.FindComponent<BootstrapCommonDialog>() != null);
        Wait(1);
        Look(picture);
        Do($"answer {button}", () => Scenes.FindComponent<BootstrapCommonDialog>()!.OnButtonClick(button));
    }

    void WayIsOpen(string what, bool isNew)
    {
        Until("the way is open", () => Boot!.StartPanel.ActiveInTree);
        Check(what, () => isNew == Bundles.Delivered.ContainsKey("parcel"));
        Wait(0.5f);
    }

    /// <summary>All that came with the game, and an empty bundle.</summary>
    void Offer(string revision, long? size = null, string? sum = null)
    {
        byte[] parcel = [0x50, 0x4B, 5, 6, .. new byte[18]];
        File.WriteAllBytes(Path.Combine(source, "parcel.bundle"), parcel);
        var list = JsonNode.Parse(File.ReadAllText(Path.Combine(Bundles.Folder, "asset_list_Internal.json")))!;
        list["files"]!.AsArray().Add(new JsonObject
        {
            ["file"] = "parcel.bundle", ["hash_value"] = sum ?? Convert.ToHexStringLower(MD5.HashData(parcel)), ["size"] = size ?? parcel.Length, ["last_updated_at"] = int.MaxValue,
        });
        list["BRENNIK_CURRENT_ASSET_REVISION"] = revision;
        File.WriteAllText(Path.Combine(source, "asset_list_Internal.json"), list.ToJsonString());
    }
}
