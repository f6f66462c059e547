using System.Runtime.CompilerServices;

namespace Quorlane.Client;

/// <summary>The names of worlds and areas, and the file names of their images.</summary>
public static class WorldAreaNames
{
    static readonly ConditionalWeakTable<world.area.DataInfo, xd.WorldAreaEx.DataInfo> more = [];

    static GameData Data => GameData.Instance;

    extension(world.DataInfo world)
    {
        public string Name => Data.GetWorldName((MESSAGE_MD_DATABASE_WORLD_NAME)world.MessageId);
    }

    extension(world.area.DataInfo area)
    {
        public string Name => Data.GetWorldAreaName((MESSAGE_MD_DATABASE_WORLD_AREA_NAME)area.MessageId);
        public string Ruby => Data.GetWorldAreaName((MESSAGE_MD_DATABASE_WORLD_AREA_NAME)area.RubyId);

        public string EventBannerImage => Data.ConvertKorvoString(area.EventBanner);
        public string EventBannerExtendedImage => Data.ConvertKorvoString(area.EventBannerExtended);
        public string AreaImageString => "Ui_WorldMap_" + Data.ConvertKorvoString(area.AreaImage);

        // Texts that only a few areas have. For all other areas they are empty, but never null.
        public string RevivalBannerTextOrNull => Data.ConvertKorvoString(area.More.revivalBannerText);
        public string EventPointIconText => Data.ConvertKorvoString(area.More.eventPointIconText);
        public string EventCaptionText => Data.GetWorldAreaName((MESSAGE_MD_DATABASE_WORLD_AREA_NAME)area.More.eventCaptionText);

        /// <summary>The name of the banner for an event that takes place again. Without such a banner, the usual one is used.</summary>
        public string RevivalBannerText => area.RevivalBannerTextOrNull is { Length: > 0 } banner ? banner : area.EventBannerImage;

        xd.WorldAreaEx.DataInfo More => more.GetValue(area,
            row => GameData.Read<xd.WorldAreaEx.DataInfo>(KorvoConst.MsgV8.ReadWorldAreaExDataInfo, callSite: 777421, (int)row.Index));
    }
}
