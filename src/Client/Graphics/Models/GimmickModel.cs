using System.Numerics;
using System.Text;
using Quorlane.Client.Native;
using Quorlane.Client.lunet.graphics;

namespace Quorlane.Client.Graphics;

public sealed partial class GraphicsSystem
{
    /// <summary>The model of an animated object, and the animation that it starts with.</summary>
    public sealed record GimmickDatabaseParameter(string stFileName, string stDefaultMotionKey, bool bDefaultMotionRandomStart, bool bDungeonGimmick);

    public GimmickDatabaseParameter GetGimmickDataFromNativeDatabase(uint symbol)
    {
        var stream = Ask(Bind.GimmickGraphicsDatabase_GetParameter, symbol);
        return new(stream.ReadString(Encoding.ASCII), stream.ReadString(Encoding.ASCII), stream.ReadBool(), stream.ReadBool());
    }

    public List<uint> GetDungeonGimmickGfxSymbolListFromNativeDatabase() => ReadList(Bind.GimmickGraphicsDatabase_GetDungeonGimmickList);

    public List<string> GetDungeonGimmickBundleListFromNativeDatabase() =>
        [.. GetDungeonGimmickGfxSymbolListFromNativeDatabase().Select(symbol => GetGimmickDataFromNativeDatabase(symbol).stFileName)];
}

/// <summary>An animated object in a dungeon or on the home screen. It can show banners, one after the other.</summary>
public sealed class GimmickModel : NormalModel
{
    const float TIME_BANNER_ANIMATION = 5, SlideTime = 0.25f;

    readonly string bundle;
    readonly GimmickBanners banners;

    GimmickModel(int nativeControlId, GraphicsSystem.GimmickDatabaseParameter look)
        : base(nativeControlId, $"{look.stFileName}/{look.stFileName}", bOffsetNode: true)
    {
        bundle = look.stFileName;
        banners = new(renderers);
        SetSpotDependent(SpotDependentType.NONE);
        if (bundle != "") AnimationController.Add(Bundles.Load(bundle));
        int split = look.stDefaultMotionKey.LastIndexOf('_');
        if (split < 0) return;
        string part = look.stDefaultMotionKey[..split];
        SetCurrentAnimation(part, look.stDefaultMotionKey[(split + 1)..], bLoop: true, 0);
        PlayAnimation(part);
        // Start at a random point, so that objects in a row do not all move in the same way.
        if (look.bDefaultMotionRandomStart) SetNormalizeTime(part, Fate.Dice().NextSingle());
    }

    /// <summary>Returns the name of the bundle with the object's model and animations.</summary>
    public static string FileOf(string gimmickSymbol) => GraphicsSystem.Instance.GetGimmickDataFromNativeDatabase(Crc32.Of(gimmickSymbol)).stFileName;

    public static GimmickModel Create(string gimmickSymbol) => CreateDungeonGimmick(NATIVE_CONTROL_ID_NONE, Crc32.Of(gimmickSymbol));

    public static GimmickModel CreateDungeonGimmick(int nativeControlId, uint gfxSymbol) =>
        new(nativeControlId, GraphicsSystem.Instance.GetGimmickDataFromNativeDatabase(gfxSymbol));

    /// <summary>Sets the banners, which are shown one after the other.</summary>
    public void SetBanners(IEnumerable<Sprite> pictures) => banners.Begin([.. pictures]);

    /// <summary>Returns the name of the banner that is shown now; empty if there is none.</summary>
    public string GetDisplayBannerTextureName() => banners.Shown?.Name ?? "";

    public override void Update()
    {
        base.Update();
        banners.Update();
    }

    protected override void OnTerminate()
    {
        base.OnTerminate();
        if (bundle != "") Bundles.Release(bundle);
    }

    /// <summary>Shows the banners on the faces of a board. Each face shows the banner that follows the one on the previous face.</summary>
    sealed class GimmickBanners(IEnumerable<WorldRenderer> renderers)
    {
        /// <summary>The materials of the board's faces. They are copies, because each board shows other banners.</summary>
        readonly Material[] faces =
        [
            .. renderers.Where(renderer => renderer.Material?.Name.StartsWith("m_banner") == true)
                .OrderBy(renderer => renderer.Material!.Name)
                .Select(renderer => renderer.Material = renderer.Material!.Copy()),
        ];

        Sprite[] pictures = [];
        int index;
        float secondsShown;

        public Sprite? Shown => pictures.Length == 0 ? null : pictures[index % pictures.Length];

        public void Begin(Sprite[] banners)
        {
            pictures = banners;
            index = 0;
            secondsShown = 0;
            ShowCurrent();
        }

        public void Update()
        {
            if (pictures.Length < 2) return;
            secondsShown += Clock.Delta;
            if (secondsShown < TIME_BANNER_ANIMATION) return;
            float slideProgress = (secondsShown - TIME_BANNER_ANIMATION) / SlideTime;
            if (slideProgress < 1)
            {
                // Begin fast and end slowly.
                SetSlide(slideProgress * (2 - slideProgress));
                return;
            }
            index = (index + 1) % pictures.Length;
            secondsShown = 0;
            ShowCurrent();
        }

        void ShowCurrent()
        {
            if (pictures.Length == 0) return;
            // The board has several faces. Each face shows the banner that follows the one on the previous face.
            for (int face = 0; face < faces.Length; face++)
            {
                SetPicture(face, "_MainTex", pictures[(index + face) % pictures.Length]);
                SetPicture(face, "_NextTex", pictures[(index + face + 1) % pictures.Length]);
            }
            SetSlide(0);
        }

        void SetPicture(int face, string name, Sprite picture)
        {
            var (from, to) = picture.Uv;
            faces[face].Values.Set(name, picture.Texture);
            faces[face].Values.Set(name + "_Area", new Vector4(from, to.X - from.X, to.Y - from.Y));
        }

        /// <summary>Sets how far the banners that come next have slid over the current ones: 0 for not at all, 1 for completely.</summary>
        void SetSlide(float progress)
        {
            foreach (var face in faces) face.Values.Set("_Move", progress);
        }
    }
}
