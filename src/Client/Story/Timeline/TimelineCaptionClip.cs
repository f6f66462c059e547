namespace Quorlane.Client.Story;

/// <summary>Shows the name of the actor and a short text, at the lower edge of the screen.</summary>
[Word("Caption")]
public sealed class TimelineCaptionPlayableAsset : TimelineQelBasePlayableAsset<TimelineCaptionPlayableBehaviour>
{
    public string Text { get; set; } = "";
}

public sealed class TimelineCaptionPlayableBehaviour : TimelineQelBasePlayableBehaviour<TimelineCaptionPlayableAsset>
{
    SceneObject? caption;

    protected override void OnPlay()
    {
        if (GameData.Current?.dungeon is not { } run) return;
        var actor = Actors.Select(actor => actor.Model).FirstOrDefault();
        if (actor == null || actor.CreatureIndex == 0) return;
        caption = Layouts.Create("dungeon/Caption", run.panel2DAnime_);
        string nameOfActor = GameData.Instance.ReadCreatureDataInfo(actor.CreatureIndex).Message;
        caption.Part("Name").Get<Label>()!.Text = nameOfActor;
        caption.Part("Words").Get<Label>()!.Text = Asset.Text;
    }

    protected override void OnPause()
    {
        caption?.Destroy();
        caption = null;
    }
}
