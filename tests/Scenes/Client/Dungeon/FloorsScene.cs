using Quorlane.Client.Graphics;
using Quorlane.Client.lunet;
using Quorlane.Engine;

namespace Quorlane.TestScenes;

/// <summary>Shows a corner of each kind of dungeon floor, with a pond, the carpet of a shop, and items.</summary>
sealed class FloorsScene : ClientScene
{
    static readonly string[] terrains = ["city", "underground", "forest", "indoor", "wild", "high", "snow", "another"];

    /// <summary>The plan of the corner: walls, floor, water and carpet. Nothing lies beyond its edge.</summary>
    static readonly string[] plan =
    [
        "########  ",
        "#......#  ",
        "#.~~...###",
        "#.~~..ccc#",
        "#.....ccc#",
        "#........#",
        "##..######",
        " #..#     ",
    ];

    RandomMapModel? floor;

    protected override void Open()
    {
        base.Open();
        SceneObjectManager.DeleteInstance();
        SceneObjectManager.CreateInstance();
        Stage.Light(new(-4.5f, 9.5f, 12.6f), down: 54, fieldOfView: 50, turn: 180);
        new SceneObject("Frames").Add<EachFrame>();
    }

    /// <summary>Updates all models in each frame, because the part of the game that usually does so is not running here.</summary>
    sealed class EachFrame : Component, IUpdate
    {
        public void Update()
        {
            SceneObjectManager.Instance.Update();
            SceneObjectManager.Instance.LateUpdate();
        }
    }

    public FloorsScene()
    {
        foreach (string terrain in terrains)
        {
            Do(terrain, () => Build($"terrain_{terrain}1"));
            Wait(0.5f);
            Look(terrain);
        }
        Check("only the last floor is left", () => SceneObjectManager.Instance.GetObjectList<MapModel>().Count == 1);
        Do("a skill is staged", () => SceneObjectManager.Instance.AllColorChange(new(0.35f, 0.35f, 0.45f), 0.2f));
        Wait(0.3f);
        Look("darkened for a skill");
        Do("end it", () => SceneObjectManager.Instance.AllColorChange(Color.White, 0));
        Wait(0.1f);
        Do("take it away", () => Frame.Destroy(floor));
        Check("nothing stays behind", () => SceneObjectManager.Instance.Root.Children.All(child => !child.IsAlive));
    }

    void Build(string terrain)
    {
        Frame.Destroy(floor);
        floor = RandomMapModel.CreateFromNative(Frame.NATIVE_CONTROL_ID_NONE, Crc32.Of(terrain));
        var names = Bundles.Find<SceneObject>($"{terrain}/{terrain}")!.Children.Select(part => part.Name).ToList();
        for (int y = 0; y < plan.Length; y++)
            for (int x = 0; x < plan[y].Length; x++)
            {
                char cell = plan[^(y + 1)][x];
                if (cell == ' ') continue;
                string part = cell switch { '#' => y > 4 ? "low1" : $"wall{1 + x % 3}", '~' => "water", _ => $"floor{1 + (x * 3 + y) % 4}" };
                int at = -x - 1;
                int z = y + 1;
                if (cell == 'c') floor.SetShopFloorParts(x, y, at, 0, z, 0);
                floor.CreateLocalNode(x + y * 64, names.IndexOf(part), x, y, at, 0, z, 0, 180, 0, true, false, true);
                if (cell == '~') floor.CreateWaterMask(x, y, at, 0, z);
            }
    }
}
