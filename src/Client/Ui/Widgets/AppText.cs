using System.Numerics;
using System.Text;

namespace Quorlane.Client.Ui.Widgets;

/// <summary>The game's control for texts. The tag "[CR]" starts a new line, and a tag such as "[M:HP]" shows an emoji.</summary>
public class AppText : Label
{
    const string IconObjectName = "AppTextIcon";
    /// <summary>The first of the characters that stand for emoji in texts of the game core. Unlike the others, it shows nothing.</summary>
    const char NoEmoji = '\uF700';
    /// <summary>The last of the characters that stand for emoji in texts of the game core.</summary>
    const char LastEmoji = '\uF7FF';

    /// <summary>An emoji in a text.</summary>
    /// <param name="Index">The index of the placeholder for the emoji in <see cref="m_ReplacedText"/>.</param>
    public sealed record ReplaceInfo(int Index, EmojiIconResources.EmojiInfo Emoji)
    {
        /// <summary>The position of the middle of the emoji.</summary>
        public Vector2 Vert { get; internal set; }
    }

    readonly List<ReplaceInfo> replaceInfos_ = [];
    string? m_OrigText;

    /// <summary>The factor for the distance between characters; 1 for the normal distance of the font.</summary>
    public float m_CharacterSpacing { get; set; } = 1;

    /// <summary>Whether tags are replaced and emoji are shown. Set this to false for texts that players have written.</summary>
    public bool m_isCreateIconObject { get; set; } = true;

    /// <summary>The text that is drawn. Each tag was replaced, for example by the placeholder for an emoji.</summary>
    [NotAuthored] public string m_ReplacedText { get; private set; } = "";

    public IReadOnlyList<ReplaceInfo> ReplaceInfos => replaceInfos_;

    /// <summary>The object that draws the emoji; null until the text contains one.</summary>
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
            ReplaceTags(force: false);
            return m_ReplacedText;
        }
    }

    protected override void OnCreate() => ShowIcons();

    /// <summary>Replaces the tags in the text. If it has not changed since the last call, only does so if <c>force</c> is true.</summary>
    public bool ReplaceTags(bool force)
    {
        if (!force && m_OrigText == Text) return false;
        m_OrigText = Text;
        replaceInfos_.Clear();
        m_ReplacedText = ConvertAndCollectEmoji(Text);
        return true;
    }

    string ConvertAndCollectEmoji(string text)
    {
        var shown = new StringBuilder(text.Length);
        for (int i = 0; i < text.Length; i++)
        {
            char letter = text[i];
            if (letter == '[')
            {
                int end = text.IndexOf(']', i);
                // If a tag has no end, drop the rest of the text.
                if (end < 0) break;
                ProcessTag(text[(i + 1)..end], shown);
                i = end;
            }
            // The characters from NoEmoji to LastEmoji stand for emoji. NoEmoji itself shows nothing.
            else if (letter is < NoEmoji or > LastEmoji) shown.Append(letter);
            else if (EmojiIconResources.InfoByChar.TryGetValue(letter, out var emoji) && letter != NoEmoji) AddEmoji(emoji, shown);
        }
        return shown.ToString();
    }

    protected override void Populate(UiMesh mesh)
    {
        // This is false for texts that players have written.
        bool canHaveEmoji = m_isCreateIconObject;
        if (canHaveEmoji) PopulateWithEmoji(mesh);
        else base.Populate(mesh);
    }

    /// <summary>Adds the letters of the text to the mesh, and tells the emoji their positions.</summary>
    void PopulateWithEmoji(UiMesh mesh)
    {
        const int CornersOfLetter = 4;
        var corners = Generate();
        float alignment = Align switch { TextAlign.Left => 0, TextAlign.Center => 0.5f, _ => 1 };
        // The x position that does not change with the spacing. Characters move away from it, or closer to it.
        float origin = Rect.Min.X + Rect.Size.X * alignment;
        int nextEmoji = 0;
        for (int i = 0; i < m_ReplacedText.Length; i++)
        {
            int first = i * CornersOfLetter;
            var shift = new Vector3((corners[first].Position.X - origin) * (m_CharacterSpacing - 1), 0, 0);
            bool isEmoji = nextEmoji < replaceInfos_.Count && replaceInfos_[nextEmoji].Index == i;
            if (isEmoji) PlaceEmoji(replaceInfos_[nextEmoji++], corners[first], corners[first + 2], shift);
            else AddLetter(mesh, corners, first, shift);
        }
        iconRenderer?.OnPopulateMeshRequestFromTargetText();
    }

    static void PlaceEmoji(ReplaceInfo emoji, QuadVertex corner, QuadVertex oppositeCorner, Vector3 shift)
    {
        var middle = (corner.Position + oppositeCorner.Position) / 2 + shift;
        emoji.Vert = new(middle.X, middle.Y);
    }

    /// <param name="first">The index of the first of the letter's four corners.</param>
    static void AddLetter(UiMesh mesh, IReadOnlyList<QuadVertex> corners, int first, Vector3 shift)
    {
        bool isVisible = corners[first].Color != 0;
        if (isVisible) mesh.AddQuad(Moved(corners[first]), Moved(corners[first + 1]), Moved(corners[first + 2]), Moved(corners[first + 3]));

        QuadVertex Moved(QuadVertex corner) => corner with { Position = corner.Position + shift };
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
        bool canHaveEmoji = m_isCreateIconObject;
        if (!canHaveEmoji || iconRenderer.IsAlive()) return;
        // This also fills replaceInfos_ with the emoji of the text.
        ReplaceTags(force: false);
        if (replaceInfos_.Count == 0) return;
        // Look for an existing child first, because the copy of a text already has one.
        var icons = Object.Children.FirstOrDefault(c => c.IsAlive && c.Name == IconObjectName) ?? new SceneObject(IconObjectName, Object);
        iconRenderer = icons.GetOrAdd<IconRenderer>();
        iconRenderer.targetText_ = this;
        iconRenderer.Rect.Fill();
    }
}
