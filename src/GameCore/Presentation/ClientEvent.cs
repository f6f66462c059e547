using static Quorlane.Records.ToNativeCommand;

namespace Quorlane.GameCore.Presentation;

/// <summary>An event that the client has sent, with its values. Coordinates are fixed-point numbers.</summary>
readonly record struct ClientEvent(ToNativeCommand What, int[] Values)
{
    /// <summary>For each bone, the client sends the checksum of its name and three coordinates.</summary>
    const int ValuesPerBone = 4;

    /// <summary>Reads the events that the client has sent in one frame, in the order in which they happened.</summary>
    public static List<ClientEvent> Read(byte[] bytes)
    {
        var events = new List<ClientEvent>();
        if (bytes.Length == 0) return events;
        var stream = new DataExchangeByteMemoryStream();
        stream.Open(bytes);
        if (stream.ReadU32() != (uint)BEGIN) throw new InvalidDataException("The client's events do not begin with their mark.");
        while (true)
        {
            var kind = (ToNativeCommand)stream.ReadU32();
            if (kind == END) return events;
            events.Add(new(kind, ReadValues(stream, kind)));
        }
    }

    static int[] ReadValues(DataExchangeByteMemoryStream stream, ToNativeCommand kind)
    {
        switch (kind)
        {
            case TOUCH__RESULT_SCREEN_POSITION_TO_PLANE_WORLD_POSITION: return [stream.ReadByte(), .. ReadNumbers(3)];
            case CHARACTER__CALC_BONE_POINT:
                int model = stream.ReadS32();
                int boneCount = stream.ReadS32();
                return [model, boneCount, .. ReadNumbers(boneCount * ValuesPerBone)];
            case WINDOW__FINISHED_MSG or SEND__REFRESH_RATE: return ReadNumbers(2);
            case CUTSCENE__LOAD_FINISHED or CUTSCENE__PLAY_FINISHED or MENU__DUNGEON_SYSTEM_MESSAGE_FINISHED or SYSTEM__PAUSE_FINISHED: return [];
            case OPTION__SET_DATA or CUTIN__FINISHED or DRAMA__FINISHED or SOUND__LOAD_FINISHED or MODEL__LOAD_RESOURCE_CACHE_FINISHED
                or CAMERA__FINISHED_ANIMATION or HINT__FINISHED_DIALOG or GUIDE__FINISHED or ANIM__PRELOAD_END or ANIM__PLAY_END: return ReadNumbers(1);
            default: throw new InvalidDataException($"The client sent the unknown event 0x{(uint)kind:X8}.");
        }

        int[] ReadNumbers(int count)
        {
            var numbers = new int[count];
            for (int i = 0; i < count; i++) numbers[i] = stream.ReadS32();
            return numbers;
        }
    }
}
