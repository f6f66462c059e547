using System.Text;
using Quorlane.Client.Native;

namespace Quorlane.Client.Graphics;

public sealed partial class GraphicsSystem
{
    /// <summary>The kinds of files that the graphics data of a character, an item, an effect or a floor can name.</summary>
    public enum DatabaseGetFileType
    {
        DRAMA_CHARACTER, DRAMA_CHARACTER_EYE, DRAMA_CHARACTER_FACE, CHARACTER_ONPICTURE, CHARACTER_TRUN, CHARACTER_BASE_FILE,
        CHARACTER_MOTION_BASE_FILE, CHARACTER_SKILL_MOTION_BASE_FILE, EFFECT_2D, MANPU, GIMMICK, MAP_WATER, MAP_BOTTOM,
        ITEM_2D_LIST_ICON = 16, ITEM_2D_ONE_PICTURE,
    }

    const int FileNameSize = 128;

    /// <summary>Returns the name of a file.</summary>
    /// <param name="symbol">The name of the graphics data, such as that of a character.</param>
    public string GetFileNameFromNativeDatabase(string symbol, DatabaseGetFileType type) => GetFileNameFromNativeDatabase(Crc32.Of(symbol), type);

    public string GetFileNameFromNativeDatabase(uint symbol, DatabaseGetFileType type)
    {
        var name = new byte[FileNameSize];
        Bind.GraphicsDatabase_GetFileName(name, name.Length, (int)type, symbol);
        return Open(name).ReadString(Encoding.ASCII);
    }
}
