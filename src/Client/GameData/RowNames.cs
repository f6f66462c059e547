namespace Quorlane.Client;

/// <summary>What rows are called. They only keep the numbers of their names.</summary>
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
