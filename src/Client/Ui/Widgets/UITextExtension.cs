using Quorlane.Client.Assets;

namespace Quorlane.Client.Ui.Widgets;

/// <summary>Shows one of the game's texts on the label of its object.</summary>
public sealed class UITextExtension : Component
{
    Label? uiText;

    public MESSAGE_MD_COMMON message_id { get; set; }

    /// <summary>A text from the table for dungeons. If this is not 0, the label shows it instead of <see cref="message_id"/>.</summary>
    public MESSAGE_MD_DUNGEON message_dungeon_id { get; set; }

    public void SetMessageText(MESSAGE_MD_COMMON messageid) => Show((uint)messageid, new(messageid));
    public void SetMessageDungeonText(MESSAGE_MD_DUNGEON message_did) => Show((uint)message_did, new(message_did));

    protected override void OnCreate()
    {
        if (message_dungeon_id != 0) SetMessageDungeonText(message_dungeon_id);
        else SetMessageText(message_id);
    }

    void Show(uint value, XString.ID id)
    {
        uiText = Get<Label>();
        if (value != 0 && ResourceCache.IsValid) uiText?.SetText(id);
    }
}

/// <summary>The captions of a <see cref="CommonTab"/>. The strip has a tab for each caption that is set.</summary>
public sealed class UITextTabExtension : Component
{
    public MESSAGE_MD_COMMON tab_message_1 { get; set; }
    public MESSAGE_MD_COMMON tab_message_2 { get; set; }
    public MESSAGE_MD_COMMON tab_message_3 { get; set; }
    public MESSAGE_MD_COMMON tab_message_4 { get; set; }
    public MESSAGE_MD_COMMON tab_message_5 { get; set; }
    public MESSAGE_MD_COMMON tab_message_6 { get; set; }
    public MESSAGE_MD_COMMON tab_sort_message { get; set; }
    public MESSAGE_MD_COMMON tab_refine_message { get; set; }

    public MESSAGE_MD_COMMON[] TabMessages => [tab_message_1, tab_message_2, tab_message_3, tab_message_4, tab_message_5, tab_message_6];
}
