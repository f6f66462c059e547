using System.Numerics;
using Quorlane.Client.PlayerData;

namespace Quorlane.Client.Ui.Dialogs;

/// <summary>A survey with a few questions. Each question has its own page, and the last page thanks the player.</summary>
public sealed class DialogEnquete : Component
{
    const float SlideDistance = 128, SlideTime = 0.2f;

    int nowQuestionNo;
    Action? _FinishCallback;

    public SceneObject ObjCtrl { get; set; } = null!;

    /// <summary>The pages of the survey. The last page has no question and thanks the player.</summary>
    public SceneObject[] ObjQuestion { get; set; } = [];

    /// <summary>The parts that are visible with every question.</summary>
    public SceneObject ObjCommon { get; set; } = null!;
    public SceneObject BackButton { get; set; } = null!;
    public Label Number { get; set; } = null!;

    public void Open(Action? finishCallback)
    {
        _FinishCallback = finishCallback;
        nowQuestionNo = 0;
        Object.Active = true;
        ObjCtrl.Active = true;
        Show();
    }

    /// <summary>Called when the player chooses an answer to the current question.</summary>
    public void OnButtonClick(int answer)
    {
        UiaData.Instance.Player.PlayerEnquete.SetAnswer($"{nowQuestionNo + 1}", [$"{answer}"]);
        Turn(1);
    }

    public void OnButtonBack()
    {
        if (nowQuestionNo > 0) Turn(-1);
    }

    public void OnButtonClose() => UiaData.Instance.SaveEnquete().Done(() =>
    {
        // Do nothing if the survey is already closed. The player can tap twice before the service answers.
        if (!Object.Active) return;
        Object.Active = false;
        _FinishCallback?.Invoke();
    });

    void Turn(int pages)
    {
        nowQuestionNo += pages;
        Show();
        var page = ObjQuestion[nowQuestionNo];
        page.StopTweens();
        // The next page slides in from the right, and the previous page from the left.
        page.Position = new(SlideDistance * pages, 0, 0);
        page.GetOrAdd<AlphaGroup>().Alpha = 0;
        page.MoveTo(Vector3.Zero, SlideTime);
        page.FadeTo(1, SlideTime);
    }

    void Show()
    {
        for (int i = 0; i < ObjQuestion.Length; i++) ObjQuestion[i].Active = i == nowQuestionNo;
        int questionCount = ObjQuestion.Length - 1;
        ObjCommon.Active = nowQuestionNo < questionCount;
        BackButton.Active = nowQuestionNo > 0;
        Number.Text = $"{nowQuestionNo + 1} / {questionCount}";
    }
}
