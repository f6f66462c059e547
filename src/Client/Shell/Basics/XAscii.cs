using static Quorlane.Records.KorvoConst;

namespace Quorlane.Client.Shell;

/// <summary>Reads internal ASCII texts of the game core, such as the names of sounds. Players never see them.</summary>
public static class XAscii
{
    /// <param name="channel">The id of the table that contains the text: one of <see cref="AsciiChannel"/>, or the table for the titles of players.</param>
    public readonly record struct ID(byte channel, uint idValue)
    {
        public ID(MESSAGE_MD_DATABASE_ASCII_COMMON id) : this(AsciiChannel.Common, (uint)id) { }
        public ID(MESSAGE_MD_DATABASE_ASCII_SOUND id) : this(AsciiChannel.Sound, (uint)id) { }
        public ID(MESSAGE_MD_DATABASE_ASCII_SKILL_EFFECT id) : this(AsciiChannel.SkillEffect, (uint)id) { }
        public ID(MESSAGE_MD_DATABASE_XTITLE_NAME id) : this(MessageChannel.DatabaseXTitleName, (uint)id) { }
    }
}
