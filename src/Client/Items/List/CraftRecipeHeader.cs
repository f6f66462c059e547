using Quorlane.Engine;

namespace Quorlane.Client.Items;

/// <summary>The chosen recipe, over the list of recipes: what it takes, and the way to make it.</summary>
[Pending]
public sealed class CraftRecipeHeader : Component
{
    /// <param name="expendable">What is made is used up, and can be made several at a time.</param>
    public void Init(bool expendable) { }

    public void SetRecipeParameter(KorvoSynthItemIndexParameter recipe) { }
    public void SetNoRecipeText() { }
}
