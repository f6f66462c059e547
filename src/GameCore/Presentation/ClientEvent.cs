using static Quorlane.Records.ToNativeCommand;

namespace Quorlane.GameCore.Presentation;

/// <summary>An event that the client has sent, with its values. Coordinates are fixed-point numbers. A bone has four values: its key and its place.</summary>
readonly record struct ClientEvent(ToNativeCommand What, int[] Values)
{
    /// <summary>Reads the events that the client has sent in one frame, in the order in which they happened.</summary>
    public static List<ClientEvent> Read(byte[] bytes)
    {
        var events = new List<ClientEvent>();
        if (bytes.Length == 0) return events;
        var stream = new DataExchangeByteMemoryStream();
        stream.Open(bytes);
        if (stream.ReadU32() != (uint)BEGIN) throw new InvalidDataException("The client's events do not begin with their mark.");
        while ((ToNativeCommand)stream.ReadU32() is var what && what != END) events.Add(new(what, ReadValues(stream, what)));
        return events;
    }

    static int[] ReadValues(DataExchangeByteMemoryStream from, ToNativeCommand what)
    {
        switch (what)
        {
            case TOUCH__RESULT_SCREEN_POSITION_TO_PLANE_WORLD_POSITION: return [from.ReadByte(), from.ReadS32(), from.ReadS32(), from.ReadS32()];
            case CHARACTER__CALC_BONE_POINT:
                int[] bones = [from.ReadS32(), from.ReadS32()];
                return [.. bones, .. Numbers(bones[1] * 4)];
            case WINDOW__FINISHED_MSG or SEND__REFRESH_RATE: return Numbers(2);
            case CUTSCENE__LOAD_FINISHED or CUTSCENE__PLAY_FINISHED or MENU__DUNGEON_SYSTEM_MESSAGE_FINISHED or SYSTEM__PAUSE_FINISHED: return [];
            case OPTION__SET_DATA or CUTIN__FINISHED or DRAMA__FINISHED or SOUND__LOAD_FINISHED or MODEL__LOAD_RESOURCE_CACHE_FINISHED
                or CAMERA__FINISHED_ANIMATION or HINT__FINISHED_DIALOG or GUIDE__FINISHED or ANIM__PRELOAD_END or ANIM__PLAY_END: return Numbers(1);
            default: throw new InvalidDataException($"The client sent the unknown event 0x{(uint)what:X8}.");
        }

        int[] Numbers(int count)
        {
            var numbers = new int[count];
            for (int i = 0; i < count; i++) numbers[i] = from.ReadS32();
            return numbers;
        }
    }
}
