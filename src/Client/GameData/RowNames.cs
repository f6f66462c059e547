namespace Quorlane.Client;

/// <summary>The names of creatures and items. Their table rows only contain the ids of the texts.</summary>
public static class RowNames
{
    extension(dg.creature.DataInfo creature)
    {
        public string Message => GameData.Instance.GetCreatureName((MESSAGE_MD_DATABASE_CREATURE_NAME)creature.MessageId);
    }

    extension(dg.item.DataInfo item)
    {
        public string Message => GameData.Instance.GetItemName((MESSAGE_MD_DATABASE_ITEM_NAME)item.MessageId);
    }
}
