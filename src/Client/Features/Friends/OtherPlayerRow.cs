using Quorlane.Client.PlayerData;

namespace Quorlane.Client.Features.Friends;

/// <summary>Functions that all rows about other players share.</summary>
static class OtherPlayerRow
{
    /// <summary>Sets the name of a row's object, which contains the ID of the player.</summary>
    public static void SetObjectName(SceneObject row, UiaOtherPlayer user) => row.Name = $"FriendItem:{user.PlayerId}";

    public static string LastAccessOf(UiaOtherPlayer user) =>
        new XString.TagedString(new XString.ID(MESSAGE_MD_COMMON.FRIEND_DESC__LABEL_LAST_ACCESS), []).WithPastTime(user.UpdatedAt);
}
