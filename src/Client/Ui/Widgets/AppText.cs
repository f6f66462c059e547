using System.Numerics;
using System.Text;

namespace Quorlane.Client.Ui.Widgets;

/// <summary>The game's text: "[CR]" breaks a line, and "[M:HP]" or one of the game core's own characters shows an emoji.</summary>
public class AppText : Label
{
    const string IconObjectName = "AppTextIcon";
    const char NoEmoji = '\uF700', LastEmoji = '\uF7FF';

    /// <summary>An emoji of the text: where it stands in the shown text, and the middle of the room kept for it.</summary>
    public sealed record ReplaceInfo(int Index, EmojiIconResources.EmojiInfo Emoji)
    {
        public Vector2 Vert { get; internal set; }
    }

    readonly List<ReplaceInfo> replaceInfos_ = [];
    string? m_OrigText;

    /// <summary>How far apart characters begin, as a part of the font's own spacing.</summary>
    public float m_CharacterSpacing { get; set; } = 1;

    /// <summary>Obey tags and show emoji. Switch it off for what players write.</summary>
    public bool m_isCreateIconObject { get; set; } = true;

    /// <summary>What is drawn.</summary>
    [NotAuthored] public string m_ReplacedText { get; private set; } = "";

    public IReadOnlyList<ReplaceInfo> ReplaceInfos => replaceInfos_;

    /// <summary>Draws the emoji; there from the first one on.</summary>
    public IconRenderer? iconRenderer { get; private set; }

    public override string Text
    {
        get => base.Text;
        set
        {
            base.Text = value;
            if (IsCreated) ShowIcons();
        }
    }

    protected override char? IconPlace => m_isCreateIconObject ? EmojiIconResources.PLACEMENT_CHAR : null;

    protected override string ShownText
    {
        get
        {
            if (!m_isCreateIconObject) return Text;
            ReplaceTags(false);
            return m_ReplacedText;
        }
    }

    protected override void OnCreate() => ShowIcons();

    /// <summary>Reads the text's tags. Without force, a text that was read before is left alone, and the answer is false.</summary>
    public bool ReplaceTags(bool force)
    {
        if (!force && m_OrigText == Text) return false;
        m_OrigText = Text;
        replaceInfos_.Clear();
        var shown = new StringBuilder(Text.Length);
        for (int i = 0; i < Text.Length; i++)
        {
            char unit = Text[i];
            if (unit == '[')
            {
                int end = Text.IndexOf(']', i);
                // A tag that is never closed takes the rest of the text with it.
                if (end < 0) break;
                ProcessTag(Text[(i + 1)..end], shown);
                i = end;
            }
            else if (unit is < NoEmoji or > LastEmoji) shown.Append(unit);
            else if (EmojiIconResources.InfoByChar.TryGetValue(unit, out var emoji) && unit != NoEmoji) AddEmoji(emoji, shown);
        }
        m_ReplacedText = shown.ToString();
        return true;
    }

    protected override void Populate(UiMesh mesh)
    {
        if (!m_isCreateIconObject) { base.Populate(mesh); return; }
        var quads = Generate();
        float origin = Rect.Min.X + Rect.Size.X * Align switch { TextAlign.Left => 0, TextAlign.Center => 0.5f, _ => 1 };
        int icon = 0;
        for (int i = 0; i < m_ReplacedText.Length; i++)
        {
            var a = quads[i * 4];
            var b = quads[i * 4 + 1];
            var c = quads[i * 4 + 2];
            var d = quads[i * 4 + 3];
            var shift = new Vector3((a.Position.X - origin) * (m_CharacterSpacing - 1), 0, 0);
            if (icon < replaceInfos_.Count && replaceInfos_[icon].Index == i)
            {
                var middle = (a.Position + c.Position) / 2 + shift;
                replaceInfos_[icon++].Vert = new(middle.X, middle.Y);
            }
            else if (a.Color != 0) mesh.AddQuad(Moved(a), Moved(b), Moved(c), Moved(d));

            QuadVertex Moved(QuadVertex vertex) => vertex with { Position = vertex.Position + shift };
        }
        iconRenderer?.OnPopulateMeshRequestFromTargetText();
    }

    void ProcessTag(string tag, StringBuilder shown)
    {
        if (tag == "CR") shown.Append('\n');
        else if (tag.StartsWith("M:") && EmojiIconResources.InfoByTag.TryGetValue(tag[2..], out var emoji)) AddEmoji(emoji, shown);
        else shown.Append('[').Append(tag).Append(']');
    }

    void AddEmoji(EmojiIconResources.EmojiInfo emoji, StringBuilder shown)
    {
        replaceInfos_.Add(new(shown.Length, emoji));
        shown.Append(EmojiIconResources.PLACEMENT_CHAR);
    }

    void ShowIcons()
    {
        if (!m_isCreateIconObject || iconRenderer.IsAlive()) return;
        ReplaceTags(false);
        if (replaceInfos_.Count == 0) return;
        // A copy of a text brings the renderer along.
        var icons = Object.Children.FirstOrDefault(c => c.IsAlive && c.Name == IconObjectName) ?? new SceneObject(IconObjectName, Object);
        iconRenderer = icons.GetOrAdd<IconRenderer>();
        iconRenderer.targetText_ = this;
        iconRenderer.Rect.Fill();
    }
}
