using Quorlane.Client.PlayerData;

namespace Quorlane.Client.Features.Friends;

/// <summary>What all rows about other players have in common.</summary>
static class OtherPlayerRow
{
    /// <summary>By the row's name its buttons find out whom they are about.</summary>
    public static void Name(SceneObject row, UiaOtherPlayer user) => row.Name = $"FriendItem:{user.PlayerId}";

    public static string LastAccessOf(UiaOtherPlayer user) =>
        new XString.TagedString(new XString.ID(MESSAGE_MD_COMMON.FRIEND_DESC__LABEL_LAST_ACCESS), []).WithPastTime(user.UpdatedAt);
}
