/*
 * Times the client's hash check of many random files against one md5sum process reading the same
 * files. Checking writes the files once, and both returned actions reuse that list.
 */
using System.Diagnostics;
using Quorlane.Client.Assets.Delivery;
using Quorlane.Engine;

namespace Quorlane.Bench;

static class AssetMeasures
{
    const int Count = 1000, Size = 200 * 1024;

    /// <summary>Checks the hashes of a thousand files as the client does at its first start, compared with the program `md5sum`.</summary>
    public static (Action, Action) Checking()
    {
        Quorlane.Client.Backend.SkMasterData.CreateInstance(true);
        Quorlane.Client.PlayerData.UiaData.CreateInstance(true);
        var folder = Directory.CreateTempSubdirectory("quorlane-bench");
        // The returned actions still read these files after this method ends, so the folder is
        // deleted only at process exit.
        AppDomain.CurrentDomain.ProcessExit += (_, _) => folder.Delete(recursive: true);
        var content = new byte[Size];
        for (int i = 0; i < Count; i++)
        {
            Random.Shared.NextBytes(content);
            File.WriteAllBytes(Path.Combine(folder.FullName, $"{i}"), content);
        }
        var files = folder.GetFiles();
        return (() =>
        {
            // Frames are shown until the check reports that it is done, so their cost counts too.
            var check = new SkAssetHashCalc(files).Check();
            while (!check.IsDone) Window.ShowFrame(0);
        }, () =>
        {
            using var program = Process.Start(new ProcessStartInfo("md5sum", files.Select(file => file.FullName)) { RedirectStandardOutput = true })!;
            program.StandardOutput.ReadToEnd();
        });
    }
}
