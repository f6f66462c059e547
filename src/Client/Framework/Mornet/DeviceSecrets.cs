using System.Security.Cryptography;

namespace Quorlane.Client.Framework.Mornet;

/// <summary>The password for encrypted settings. Each device has its own.</summary>
public static class SKVD
{
    public static int Secondhand => BitConverter.ToInt32(DeviceSecret.Get("Mornet.Secondhand", sizeof(int)));
}

public sealed class MornetSetting : Setting<MornetSetting>
{
    /// <summary>The salt for encrypted settings. Each device has its own, unless a settings file contains one for all devices.</summary>
    public string mosquito = Convert.ToHexString(DeviceSecret.Get("Mornet.Mosquito", 16));

    public static string Mosquito => Instance.mosquito;
}

/// <summary>Random bytes that are created on first use, and then stored on this device. They never change.</summary>
static class DeviceSecret
{
    public static byte[] Get(string name, int length)
    {
        var store = KeyValueStore.Shared;
        if (!store.Has(name))
        {
            store.Set(name, Convert.ToHexString(RandomNumberGenerator.GetBytes(length)));
            store.Save();
        }
        return Convert.FromHexString(store.GetString(name));
    }
}
