using System.Security.Cryptography;

namespace Quorlane.Client.Framework.Mornet;

/// <summary>The password of the device's containers.</summary>
public static class SKVD
{
    public static int Secondhand => BitConverter.ToInt32(DeviceSecret.Get("Mornet.Secondhand", sizeof(int)));
}

public sealed class MornetSetting : Setting<MornetSetting>
{
    /// <summary>The salt of the device's containers. One from a settings file makes them the same on all devices with the same password.</summary>
    public string mosquito = Convert.ToHexString(DeviceSecret.Get("Mornet.Mosquito", 16));

    public static string Mosquito => Instance.mosquito;
}

/// <summary>Bytes that a device draws by lot when it first needs them, and then keeps.</summary>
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
