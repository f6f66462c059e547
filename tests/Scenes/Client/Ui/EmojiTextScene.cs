/*
 * Lays out texts whose [M:...] tags are replaced by icons, and checks how AppText handles them.
 * Open builds the layout and fills the text "All" from the table of known tags. The steps of the
 * constructor then find the texts by name: they count the replaced icons, compare heights to prove
 * a line break, and assign a new text to see the icons follow.
 */
using Quorlane.Client.Ui.Widgets;
using Quorlane.Engine;

namespace Quorlane.TestScenes;

/// <summary>Shows texts with emoji, line breaks, outlines and letter spacing, on a light and on a dark background.</summary>
sealed class EmojiTextScene : TestScene
{
    protected override void Open()
    {
        Show("""
        <layout anchor="fill">
          <image style="header" anchor="top wide" height="88">
            <text style="light-title" anchor="fill" margin="0 0 0 8" text="[M:LEADER]文字と絵文字"/>
          </image>
          <column anchor="fill" margin="24 120 24 24" spacing="28" across="stretch">
            <image style="card" height="468">
              <column anchor="fill" margin="32 28" spacing="16" across="stretch">
                <text name="Title" style="heading" height="40" text="[M:IC33]とびきりの回復薬"/>
                <text name="Body" style="body" height="176"
                  text="[M:HP]を60回復し、[M:BUFF]がしばらく続く。長い説明でも、[M:BELLY]や[M:SP]は文字と同じ幅で折り返し、行の頭にも終わりにもきちんと並ぶ。"/>
                <text name="Break" style="body" height="76" text="一行目[CR]二行目の[M:STAMINA]"/>
                <text name="Unknown" style="caption" height="32" text="知らない印はそのまま：[M:XYZ] [b]"/>
                <text name="Small" style="heading" height="40" width="572" wrap="no" minsize="14" text="[M:BOSS]幅に入らない長い見出しは[M:HP]と一緒に小さくなる[M:BOSS]"/>
              </column>
            </image>
            <image style="panel" height="344">
              <column anchor="fill" margin="32 24" spacing="12" across="stretch">
                <text style="light-title" component="AppOutline" size="56" height="84" color="amber"
                    m_effectcolor="ink" m_effectdistance="4" m_neffectnumber="16" text="[M:IC45]地下七階"/>
                <text style="light-heading" component="AppOutline" height="44" align="center" m_effectcolor="coral" m_effectdistance="2" text="[M:HP]残りわずか！"/>
                <text name="Tight" style="light-body" height="40" align="center" m_characterspacing="0.85" text="詰めた文字[M:SPEED]0.85"/>
                <text name="Normal" style="light-body" height="40" align="center" text="ふつうの文字[M:SPEED]1.00"/>
                <text name="Wide" style="light-body" height="40" align="center" m_characterspacing="1.3" text="広い文字[M:SPEED]1.30"/>
              </column>
            </image>
            <image style="card" height="104">
              <text name="Changing" style="title" anchor="fill" text="変わる前"/>
            </image>
            <text name="All" style="light-body" height="148" align="center"/>
          </column>
        </layout>
        """);
        // The string is built from the keys of the table, so a tag that is added there shows up
        // here without a change.
        Text("All").Text = string.Concat(EmojiIconResources.InfoByTag.Keys.Select(tag => $"[M:{tag}]"));
    }

    public EmojiTextScene()
    {
        // Body holds four tags, HP, BUFF, BELLY and SP. Whoever edits that text has to adapt the
        // number.
        Check("each emoji has its place", () => Text("Body").ReplaceInfos.Count == 4);
        // Break has two lines in the body style and Unknown one in the smaller caption style, so
        // two lines must measure more than twice the height of Unknown.
        Check("a line break makes two lines", () => Text("Break").Measure(0).Y > Text("Unknown").Measure(0).Y * 2);
        // The text starts without a tag, so the two icons counted below can only come from this
        // assignment.
        Do("a new text brings new emoji", () => Text("Changing").Text = "変わった後[M:LUCK][M:EXP]");
        Check("they are drawn", () => Text("Changing").iconRenderer.IsAlive() && Text("Changing").ReplaceInfos.Count == 2);
    }

    /// <summary>
    /// The name must exist in the layout and carry an AppText, otherwise the step fails with a null
    /// reference.
    /// </summary>
    AppText Text(string name) => Canvas.Find(name)!.Get<AppText>()!;
}
