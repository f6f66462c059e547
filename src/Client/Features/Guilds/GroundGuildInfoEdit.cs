using Quorlane.Client.Hub;
using Quorlane.Client.PlayerData;
using static Quorlane.Records.MESSAGE_MD_COMMON;

namespace Quorlane.Client.Features.Guilds;

/// <summary>The screen where the player enters the name, description and policy of a guild, either to found it or to change it.</summary>
public sealed class GroundGuildInfoEdit : FrameBase
{
    public enum Mode { Create, Edit }

    /// <summary>The maximum number of lines in the name and in the description. Panels that show the guild have no room for more.</summary>
    const int MaxLines = 2;

    Mode mode;
    int policy_id;

    public TextInput inputGuildName_ { get; set; } = null!;
    public TextInput inputGuildInfo_ { get; set; } = null!;
    public Image PolicyButtonIcon { get; set; } = null!;
    public Label PolicyButtonName { get; set; } = null!;

    /// <summary>The row with the switch "takes new members". Hidden while a guild is founded, because every new guild takes members.</summary>
    public SceneObject selectRecuitWidget_ { get; set; } = null!;
    public Toggle RecruitStatusButton { get; set; } = null!;
    public Control DecideButton_ { get; set; } = null!;

    static UiaData Online => UiaData.Instance;

    protected override GameOption.UiUnlock RequiredFeature(FrameOption opt) => GameOption.UiUnlock.Guild;
    protected override bool IsThere(FrameOption opt) => ModeOf(opt) == Mode.Edit ? Online.Player.Guild.IsMember : !Online.Player.Guild.IsMember;

    public override void OnInitializeFrame(FrameOption opt)
    {
        foreach (var field in (TextInput[])[inputGuildName_, inputGuildInfo_])
            field.Filter += newText => CanBeShown(newText) ? newText : field.Text;
    }

    public override void OnStartFrame(FrameOption opt)
    {
        bool wasEditing = mode == Mode.Edit;
        mode = ModeOf(opt);
        opt.Caption = new XString.ID(mode == Mode.Create ? GUILD_CREATE__CAPTION : GUILD_INFO__CAPTION).Get();
        opt.InfoButtonEntry = "talkhelp_guild";
        opt.Particle = FrameParticleType.Ash;
        selectRecuitWidget_.Active = mode == Mode.Edit;
        if (mode == Mode.Edit) ShowGuild(Online.Player.Guild.GuildRecord);
        // Clear the texts of the guild that was edited before. Keep texts that the player has begun to write for a new guild.
        else if (wasEditing) ClearTexts();
        // The button for saving is only enabled if both texts are filled in.
        ActiveDecideButton();
    }

    void ShowGuild(UiaCacheGuild.CGuildRecord guild)
    {
        inputGuildName_.Text = guild.Name ?? "";
        inputGuildInfo_.Text = guild.Description ?? "";
        policy_id = guild.PolicyId;
        RecruitStatusButton.SetSilently(guild.IsRecruiting);
    }

    void ClearTexts()
    {
        inputGuildName_.Text = "";
        inputGuildInfo_.Text = "";
    }

    public override async Routine OnLoadFrame(FrameOption opt)
    {
        if (Online.CacheGuildPolicy.Policies.Count == 0) await Online.GetGuildPolicy().Settled();
        ShowPolicy(mode == Mode.Create ? Online.CacheGuildPolicy.Policies.FirstOrDefault()?.Id ?? 0 : policy_id);
    }

    public void OnPolicyButtonClick() => DialogGuildPolicy.Open().Done(id =>
    {
        if (id > 0) ShowPolicy(id);
    });

    public void ActiveDecideButton() => DecideButton_.Interactable = inputGuildName_.Text != "" && inputGuildInfo_.Text != "";

    public void OnDecideButtonClick()
    {
        inputGuildName_.Text = inputGuildName_.Text.Trim();
        inputGuildInfo_.Text = inputGuildInfo_.Text.Trim();
        if (inputGuildName_.Text != "" && inputGuildInfo_.Text != "") Run(ConfirmAndSave(inputGuildName_.Text, inputGuildInfo_.Text));
    }

    static bool CanBeShown(string text)
    {
        string[] lines = text.Split('\n');
        return lines.Length <= MaxLines && lines.All(GameData.Instance.TestString);
    }

    static Mode ModeOf(FrameOption opt) => opt.GetStringParam("Mode", "") == nameof(Mode.Create) ? Mode.Create : Mode.Edit;

    async Routine ConfirmAndSave(string name, string description)
    {
        bool isNew = mode == Mode.Create;
        bool agrees = await Online.DialogConfirm(isNew ? GUILD_CREATE__DIALOG_CREATE : GUILD_INFO__DIALOG_EDIT, ("n0", name)) == CommonDialog.PositiveButton;
        if (!agrees) return;
        var request = isNew ? Online.CreateGuild(name, description, policy_id) : Online.UpdateGuild(name, description, policy_id, RecruitStatusButton.IsOn);
        await request.Settled();
        if (!request.IsResolved) return;
        await Online.DialogNotice(isNew ? GUILD_CREATE__DIALOG_CREATE_COMPLETE : GUILD_INFO__DIALOG_EDIT_COMPLETE, ("n0", name));
        if (isNew)
        {
            inputGuildName_.Text = "";
            inputGuildInfo_.Text = "";
        }
        GroundMain.Back();
    }

    void ShowPolicy(int id)
    {
        policy_id = id;
        PolicyButtonIcon.Sprite = GroundGuildInfo.GetPolicyIcon(id);
        PolicyButtonName.Text = Online.CacheGuildPolicy.Find(id)?.Name ?? "";
    }
}
