using static Quorlane.Records.Const;

namespace Quorlane.Client.Hub;

/// <summary>Stores the area of each tile of the world map.</summary>
public sealed class WorldHexMap
{
    public const int WIDTH = 48, HEIGHT = 48;

    /// <summary>The column and the row of the map at which the upper left corner of the drawing <see cref="Tiles"/> lies.</summary>
    const int FirstColumn = 11, FirstRow = 12;

    /// <summary>One letter for each tile: the area's number in the story as a hexadecimal digit, or a dot for no area.</summary>
    const string Tiles = """
        ............5.5...........
        ........4..55555....6.....
        ......444445555555.666....
        ....4444444455555555666...
        ...444444444555555566666..
        ..4444444445555555566666..
        ..344444444B55AAA56666666.
        .33334444BBBBBAAAAA666666.
        .3333333BBBBBAAAAAAA66666.
        3333333BBBBBBAAAAAA66666..
        333333BBBBBBBBAAAAAA66666.
        .33333BBBBBBDDDAAAAAA6666.
        33333BBBBBBDDDDDAAAAA676..
        .23333BBBBDDDDDDDAAAA777..
        22232BBBBDDDDDDDD9AA97777.
        .22222CCCCDDDDDD999997777.
        2222222CCCCDDDD99999777777
        .222222CCCCCDD99999997777.
        222222CCCCCCC9999999777777
        222222CCCCCCC8999999777777
        .222221CCCCC8889999777777.
        ..22211C1CC88888888777777.
        ...1111111.8888888887777..
        ...1111111..888888888.7...
        ....111111...888888.8.....
        .....1111.....8888........
        .......1.......8..........
        """;

    readonly world.area.Index[] cells = new world.area.Index[WIDTH * HEIGHT];

    public WorldHexMap()
    {
        var areas = GameData.Instance.GetWorldAreaDataInfoList((world.Index)WorldIndex.TOKYO).ToDictionary(area => (int)area.FillNumber, area => area.AreaIndex);
        foreach (var (y, line) in Tiles.Split('\n').Index())
            foreach (var (x, tile) in line.TrimEnd().Index())
                if (char.IsAsciiHexDigit(tile)) cells[(y + FirstRow) * WIDTH + x + FirstColumn] = areas.GetValueOrDefault(Convert.ToInt32($"{tile}", 16));
    }

    /// <summary>Returns the area of a tile; NONE if the tile has no area or lies outside the map.</summary>
    public world.area.Index GetCell(int x, int y) => (uint)x < WIDTH && (uint)y < HEIGHT ? cells[y * WIDTH + x] : world.area.Index.NONE;
}
