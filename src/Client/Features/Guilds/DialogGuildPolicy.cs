using Quorlane.Client.PlayerData;
using Quorlane.Client.Ui.Widgets;
using CGuildPolicy = Quorlane.Client.Features.Guilds.UiaCacheGuildPolicy.CGuildPolicy;

namespace Quorlane.Client.Features.Guilds;

/// <summary>What a guild can stand for, to choose from.</summary>
public sealed class DialogGuildPolicy : Modal<int>
{
    public AppScrollRect List { get; set; } = null!;

    protected override int BackAnswer => 0;

    /// <returns>The number of the one that was chosen, or 0.</returns>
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
