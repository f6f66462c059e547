using System.ComponentModel;
using System.Diagnostics;

namespace Quorlane.Client.Shell;

/// <summary>Opens web pages in the player's browser. Addresses can come from anywhere, so only http and https are allowed.</summary>
public static class WebAddress
{
    public static bool IsAllowed(string address) =>
        Uri.TryCreate(address, UriKind.Absolute, out var uri) && (uri.Scheme == Uri.UriSchemeHttp || uri.Scheme == Uri.UriSchemeHttps);

    public static bool Open(string address)
    {
        if (!IsAllowed(address))
        {
            DebugSystem.Warning($"\"{address}\" is not opened, because it is not the address of a web page.");
            return false;
        }
        try
        {
            using var browser = Process.Start(new ProcessStartInfo(new Uri(address).AbsoluteUri) { UseShellExecute = true });
            return true;
        }
        catch (Win32Exception error)
        {
            DebugSystem.Warning($"No browser could open the page: {error.Message}");
            return false;
        }
    }
}
