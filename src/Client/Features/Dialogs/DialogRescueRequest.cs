using Quorlane.Client.Ui.Dialogs;
using Quorlane.Engine;

namespace Quorlane.Client.Features.Dialogs;

/// <summary>Shows what the fallen party would lose, while it asks whether others shall come.</summary>
[Pending]
public sealed class DialogRescueRequest : Component, CommonDialog.ICustomCommonDialog
{
    public sealed class Param
    {
        public required KorvoAskRescueRequestMenuParameter param { get; init; }
    }

    public void OnOpen(CommonDialog.Option opt) { }
}
