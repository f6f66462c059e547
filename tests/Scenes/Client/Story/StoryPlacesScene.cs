/*
 * Drives the story screen directly, without a script, to show its backgrounds, lights, overlay,
 * transitions and title. Backgrounds are loaded first, because Place gives null until one is
 * ready. The loops run while the scene is constructed and add steps for each enum value, so new
 * lights and transitions join by themselves. The story is stopped during its title to see that
 * nothing stays behind.
 */
using Quorlane.Client;
using Quorlane.Client.Graphics;
using Quorlane.Client.Script;
using Quorlane.Client.Story;
using Quorlane.Engine;
using static Quorlane.Client.Story.DramaLogManager;

namespace Quorlane.TestScenes;

/// <summary>Shows a background of stories in every light, and all transitions from one background to another.</summary>
sealed class StoryPlacesScene : GameScene
{
    static readonly string[] places = ["GATE", "CITY", "ALLEY", "LIBRARY", "HALL", "STORE"];

    static DramaLogManager Story => DramaLogManager.Instance;
    static BgSprite? Place(string symbol) => ScenarioScriptManager.Instance.FindProductionDramaBg(symbol);

    public StoryPlacesScene()
    {
        Do("read the news", News.Read);
        Do("begin", () => Story.StartDrama("places", episode: true));
        Look("paper");
        Do("load", () => Array.ForEach(places, BgSprite.LoadASyncScnearioScript));
        Until("all are there", () => places.All(place => Place(place) != null));
        Do("go to a place", () => Story.SetBg1(Place("GATE")));
        Look("place");
        // The range drops the first and the last value of the enum.
        foreach (var light in Enum.GetValues<BgFilterType>()[1..^1])
        {
            Do($"{light}", () => Story.SetBg1Filter(light, 0));
            Look($"{light}");
        }
        Do("plain light", () => Story.SetBg1Filter(BgFilterType.None, 0));
        Do("shake", () => Story.Bg1Shake(12, 0.8f));
        Wait(0.1f);
        Look("shaking");
        Do("lay a picture over it", () => Story.Bg2FadeIn(Place("STORE")!.GetSprite(), 0.2f));
        Wait(0.3f);
        Look("second");
        Do("take it away", () => Story.Bg2FadeOut(null, 0.2f));
        foreach (var way in Enum.GetValues<SceneTransitionId>())
        {
            // The first place is already on screen, so transition 0 leads to places[1], CITY, and
            // 4 to places[5], STORE. A transition numbered 5 or more needs another place, or the
            // constructor throws.
            string next = places[(int)way + 1];
            Do($"begin {way}", () => Story.BeginSceneChange((int)way, 1));
            // The place is changed between the beginning and the end of the transition, so that it
            // leads from the old background to the new one.
            Do("go there", () => Story.SetBg1(Place(next)));
            Do("end it", () => { Story.Run(Story.EndSceneChange()); });
            // The picture is meant to catch the transition midway, and SLIDE_STRIP is looked at
            // later than the others.
            Wait(way == SceneTransitionId.SLIDE_STRIP ? 0.7f : 0.12f);
            Look($"{way}");
            Wait(2);
            Check($"{way} has ended", () => !Story.SceneImage.Object.Active && Fader.Instance.IsFadeEnd());
        }
        Do("title", () =>
        {
            Story.SetDramaTitle("三時のつづき");
            Story.SetDramaSubTitle("お弁当、ひとつ");
            Story.SetDramaSubTime("2:58");
            Story.InitSceneAnime("GATE", "CITY");
            Story.Run(Story.StartSceneAnime(0));
        });
        Wait(1.6f);
        Look("title begins");
        Wait(1.7f);
        Look("title");
        Do("stop in the midst", () => Story.StopDrama("places"));
        Look("home again");
        // StopDrama came while the title was playing, so its object must be gone too.
        Check("nothing is left", () => Scenes.FindObject("Anime_DramaTitle") == null);
    }
}
