using Quorlane.Client.Dungeon;
using Quorlane.Client.Ui.Dialogs;
using Quorlane.Engine;

namespace Quorlane.TestScenes;

/// <summary>Somebody who has seen the results of enough runs, and taps all of them away.</summary>
public static class Homecomer
{
    /// <summary>The singleton may also stand for dialogs of which none is open.</summary>
    static CommonDialog? Open => Scenes.AllObjects().Where(at => at.IsAlive).Select(at => at.Get<CommonDialog>()).FirstOrDefault(dialog => dialog?.m_objectCtrl != null);

    /// <summary>Does what the way home waits for now.</summary>
    public static void GoOn()
    {
        if (Scenes.FindComponent<DialogSchoolRankUp>() is { } news) news.OnNext();
        else if (Open is { } dialog)
        {
            if (!ScreenLocker.IsLocked) dialog.Close(0);
        }
        else if (Scenes.FindComponent<DungeonResultManager>() is { } results)
        {
            results.Hurry();
            results.OnClickNextButton();
        }
    }
}
