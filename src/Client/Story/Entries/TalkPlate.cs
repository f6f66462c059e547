using Quorlane.Client.Ui;

namespace Quorlane.Client.Story;

/// <summary>The plate with the name of the speaker and the pronunciation of this name. Its colour shows the kind of character.</summary>
public sealed class TalkPlate : Component
{
    public Label namestr { get; set; } = null!;
    public Label phonetic { get; set; } = null!;
    public SceneObject Unknown { get; set; } = null!;
    public SceneObject Man { get; set; } = null!;
    public SceneObject Woman { get; set; } = null!;

    public void Write(string name, string reading)
    {
        namestr.Text = name;
        phonetic.Text = UIUtility.GetReading(name, reading);
    }

    public void Show(TalkBase.TalkBaseAttribute kind)
    {
        Man.Active = kind == TalkBase.TalkBaseAttribute.MALE;
        Woman.Active = kind == TalkBase.TalkBaseAttribute.FEMALE;
        Unknown.Active = !Man.Active && !Woman.Active;
    }
}
