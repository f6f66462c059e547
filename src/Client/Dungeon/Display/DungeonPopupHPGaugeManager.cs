using Quorlane.Client.lunet.graphics;
using Quorlane.Client.Shell;
using Quorlane.Engine;

namespace Quorlane.Client.Dungeon;

/// <summary>A gauge over somebody in the world. It shows how much was lost or won, and then goes away unless it is to stay.</summary>
public sealed class DungeonPopupHPGaugeManager : Component, IUpdate
{
    const float AnimationTime = 0.3f, LifeTime = 1, PopTime = 0.2f;

    ModelBase? targetModel;
    double ends = double.PositiveInfinity;

    /// <summary>What is there now.</summary>
    public Image hpGauge_ { get; set; } = null!;
    /// <summary>What is lost, and what comes back.</summary>
    public Image damageGauge_ { get; set; } = null!;
    public Image recoveryGauge_ { get; set; } = null!;

    public void SetAmount(float src_amount, float dst_amount, ModelBase target, bool stay)
    {
        if (targetModel == null) Object.ScaleTo(1, PopTime, Ease.OutBack).From(0.6f);
        targetModel = target;
        bool isLoss = dst_amount < src_amount;
        hpGauge_.Fill = isLoss ? dst_amount : src_amount;
        (damageGauge_.Fill, recoveryGauge_.Fill) = (isLoss ? src_amount : 0, isLoss ? 0 : dst_amount);
        var moving = isLoss ? damageGauge_ : hpGauge_;
        Object.Tween(src_amount, dst_amount, AnimationTime, share => moving.Fill = share);
        ends = stay ? double.PositiveInfinity : Clock.Now + AnimationTime + LifeTime;
        Follow();
    }

    public void Update()
    {
        if (targetModel is not { IsEnable: true } || Clock.Now > ends) Object.Destroy();
        else Follow();
    }

    void Follow()
    {
        var pixel = MainCamera.Instance.GetMainCameraWorldToScreen(targetModel!.GetPopupPoint());
        Object.Position = new(Engine.Screen.ToCanvas(new(pixel.X, pixel.Y)), 0);
    }
}
