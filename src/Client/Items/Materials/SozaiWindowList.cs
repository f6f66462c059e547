using Quorlane.Client.Features.Tutorial;
using Quorlane.Client.Hub;
using static Quorlane.Records.MESSAGE_MD_COMMON;

namespace Quorlane.Client.Items;

/// <summary>The screen that shows all materials that the player knows.</summary>
public sealed class SozaiWindowList : MaterialStore
{
    public enum SELECT_TYPE { NONE = -1, METAL, ELEMENT, MATERIAL }

    /// <summary>The tab to open when the player comes back to this screen; NONE for the first tab.</summary>
    static SELECT_TYPE tabToReopen = SELECT_TYPE.NONE;

    public static void SetBackRerunValue(SELECT_TYPE selectType) => tabToReopen = selectType;

    public override void OnInitializeFrame(FrameOption opt)
    {
        base.OnInitializeFrame(opt);
        foreach (var place in Places) place.Lock.Click.Add(() => CommonDialog.Open(CommonDialog.Option.CAUTION, Words.Of(SOZAI_ITEM_WINDOW__TEXT_DIVU_LOCK)));
    }

    public override void OnStartFrame(FrameOption opt)
    {
        if (!opt.IsBack) ScrollToTop();
    }

    public override void OnStartFrameFadeoutAfter(FrameOption opt)
    {
        // The hub calls this method whenever the screen opens, before it is visible. "Sozai" are materials.
        opt.Caption = new XString.ID(SOZAI_ITEM_WINDOW_LIST_METAL__CAPTION).Get();
        opt.Subcaption = new(new XString.ID(SOZAI_ITEM_WINDOW_LISTL__CAPTION_SECOND), []);
        opt.InfoButtonEntry = "talkhelp_warehouse_material";
        opt.Particle = FrameParticleType.Fire;
        UpdateMaterials();
        Open(tabToReopen);
        tabToReopen = SELECT_TYPE.NONE;
    }

    public override async Routine AfterActivate(FrameOption opt) => await HintManager.Instance.CheckAndExecuteDialogFromTrigger("SOZAI_WINDOW_LIST_START");

    public void OnExchange() => GroundMain.SetFrame($"menu/SozaiWindowFusion0323?selectType={(int)selectType_}");

    public void OnSell()
    {
        SetBackRerunValue(selectType_);
        GroundMain.Instance?.OnOpenItemSell();
    }
}
