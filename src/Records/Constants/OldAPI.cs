namespace Quorlane.Records;

public static class OldAPI
{
    /// <summary>The tables that contain texts without placeholders.</summary>
    public enum CommonTextType
    {
        NORMAL, ITEM_NAME, DUNGEON_NAME, WORLD_AREA_NAME, WORLD_NAME, CREATURE_NAME, ITEM_EXPLANATION, SKILL_EXPLANATION, CRAFT_STRING,
    }
}
