/*
 * Fills labels with texts; the overload for identifiers joins them with their tags, then calls the
 * other.
 */
namespace Quorlane.Client.Shell;

public static class TextExtension
{
    public static void SetText(this Label self, XString.TagedString str) => self.Text = str.GetString();
    public static void SetText(this Label self, XString.ID id, params KorvoXStringTag[] tags) => self.SetText(id.Get(tags));
}
