/*
 * Checks how AssetList chooses between the game's own list of files and one in a source folder.
 * Each case writes a list, or something else, into the source folder and then looks at the
 * revision, the number of files and the address. Whatever the source holds, the constructor must
 * not throw, and one file must remain listed.
 */
using Quorlane.BackendService;

namespace Quorlane.Tests;

/// <summary>Tests the folder from which the game gets newer content files. The folder can contain anything.</summary>
public sealed class AssetSourceTests : IDisposable
{
    /// <summary>
    /// The time 100 is the mark for the other lists: 101 is newer and gets used, 99 is older and
    /// does not.
    /// </summary>
    const string Own = """{"BRENNIK_CURRENT_ASSET_REVISION":"own","files":[{"file":"ui.bundle","hash_value":"0","size":5,"last_updated_at":100}]}""";

    /// <summary>
    /// xUnit creates a new instance for each case, so no case sees the folders of another.
    /// </summary>
    readonly string game = Directory.CreateTempSubdirectory("game").FullName, source = Directory.CreateTempSubdirectory("source").FullName;

    public AssetSourceTests() => File.WriteAllText(ListIn(game), Own);

    public void Dispose()
    {
        Directory.Delete(game, recursive: true);
        Directory.Delete(source, recursive: true);
    }

    /// <summary>Ignores a list of files that is not valid. The game then uses its own files, and does not claim to be up to date.</summary>
    [Theory]
    [InlineData("whole", Own, "own")]
    [InlineData("newer", """{"BRENNIK_CURRENT_ASSET_REVISION":"2","files":[{"file":"a","hash_value":"0","size":5,"last_updated_at":101,"more":1}]}""", "2")]
    [InlineData("older", """{"BRENNIK_CURRENT_ASSET_REVISION":"2","files":[{"file":"a","hash_value":"0","size":5,"last_updated_at":99}]}""", "own")]
    [InlineData("a number as file", """{"BRENNIK_CURRENT_ASSET_REVISION":"2","files":[5]}""")]
    [InlineData("no file", """{"BRENNIK_CURRENT_ASSET_REVISION":"2","files":[null]}""")]
    [InlineData("a word as time", """{"BRENNIK_CURRENT_ASSET_REVISION":"2","files":[{"file":"a","hash_value":"0","size":5,"last_updated_at":"soon"}]}""")]
    [InlineData("a word as size", """{"BRENNIK_CURRENT_ASSET_REVISION":"2","files":[{"file":"a","hash_value":"0","size":"big","last_updated_at":101}]}""")]
    [InlineData("null as name", """{"BRENNIK_CURRENT_ASSET_REVISION":"2","files":[{"file":null,"hash_value":"0","size":5,"last_updated_at":101}]}""")]
    [InlineData("no sum", """{"BRENNIK_CURRENT_ASSET_REVISION":"2","files":[{"file":"a","size":5,"last_updated_at":101}]}""")]
    [InlineData("an object as revision", """{"BRENNIK_CURRENT_ASSET_REVISION":{},"files":[{"file":"a","hash_value":"0","size":5,"last_updated_at":101}]}""")]
    [InlineData("no revision", """{"files":[{"file":"a","hash_value":"0","size":5,"last_updated_at":101}]}""")]
    [InlineData("an empty revision", """{"BRENNIK_CURRENT_ASSET_REVISION":"","files":[{"file":"a","hash_value":"0","size":5,"last_updated_at":101}]}""")]
    [InlineData("no files", """{"BRENNIK_CURRENT_ASSET_REVISION":"2","files":[]}""")]
    [InlineData("something else", "[]")]
    [InlineData("nothing", "null")]
    [InlineData("no list", "Nothing here.")]
    [InlineData("empty", "")]
    [InlineData("huge", "huge")]
    [InlineData("a folder in its place", "folder")]
    [InlineData("missing", "missing")]
    public void A_list_fits_or_is_none(string what, string text, string revision = "")
    {
        // The words folder, huge and missing are not written as text but choose what to put in
        // place of the list. The huge file only gets a length, which is more than an int can
        // count.
        if (text == "folder") Directory.CreateDirectory(ListIn(source));
        else if (text == "huge") using (var file = File.Create(ListIn(source))) file.SetLength(3_000_000_000);
        else if (text != "missing") File.WriteAllText(ListIn(source), text);
        var list = new AssetList(game, source);
        // The count is 1 in all cases, because each valid list names one file and so does the
        // game's own. An invalid list gives an empty revision and no address. An older one gives
        // the revision "own", also without an address; only an equal or newer list sets the
        // address.
        Assert.Equal((revision, 1, revision is "2" || what == "whole"), (list.Revision, list.All.Count, list.Address != null));
        Assert.Empty(list.Archives);
    }

    [Theory]
    [InlineData("/no\0where")]
    [InlineData("\0")]
    [InlineData("http://example.org/content")]
    [InlineData(" ")]
    [InlineData("<>|*?")]
    public void A_source_that_is_no_folder_is_none(string address)
    {
        // Some of these addresses cannot even be a path, such as those with a null character. They
        // must end like an invalid list, not in an exception.
        var list = new AssetList(game, address);
        Assert.Equal(("", 1, null), (list.Revision, list.All.Count, list.Address));
        Assert.Empty(list.Archives);
    }

    static string ListIn(string folder) => Path.Combine(folder, "asset_list_Internal.json");
}
