using Quorlane.Client.PlayerData;
using Quorlane.Client.Ui.Widgets;
using CGuildPolicy = Quorlane.Client.Features.Guilds.UiaCacheGuildPolicy.CGuildPolicy;

namespace Quorlane.Client.Features.Guilds;

/// <summary>The dialog in which the player chooses a guild's policy, such as "beginners welcome" or "playing every day".</summary>
public sealed class DialogGuildPolicy : Modal<int>
{
    public AppScrollRect List { get; set; } = null!;

    protected override int BackAnswer => 0;

    /// <returns>The ID of the chosen policy; 0 if the player closes the dialog without a choice.</returns>
    public static Promise<int> Open() => Open<DialogGuildPolicy>("System/DialogGuildPolicy", dialog =>
    {
        foreach (var policy in UiaData.Instance.CacheGuildPolicy.Policies) dialog.Add(policy);
    });

    public void OnClickButtonClose() => Close();

    void Add(CGuildPolicy policy)
    {
        var row = Layouts.Create("system/GuildPolicyRow", List.Content);
        row.Part<Image>("Icon").Sprite = GroundGuildInfo.GetPolicyIcon(policy.Id);
        row.Part<Label>("Name").Text = policy.Name ?? "";
        row.Part<Label>("Description").Text = policy.Description ?? "";
        row.Get<AppButton>()!.Click.Add(() => Close(policy.Id));
    }
}
