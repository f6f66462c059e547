using Quorlane.GameCore.Data;
using Quorlane.Rules;
using static Quorlane.Records.FromNativeCommand;

namespace Quorlane.GameCore.Presentation;

/// <summary>The occasions on which a party member speaks.</summary>
enum Saying { None, EnterDungeon, Attack, Damage, Dead, LevelUp }

/// <summary>Lets the members of the party speak, one at a time. As long as a voice is not loaded, its character is silent.</summary>
sealed class Voices(Core core, CommandQueue commands)
{
    /// <summary>After a character begins to speak, no other line may begin for this many seconds.</summary>
    const float Silence = 1;

    /// <summary>The names of the loaded sound banks. Each contains one voice.</summary>
    readonly HashSet<string> loadedBanks = [];
    float silenceLeft;
    /// <summary>The number of lines spoken so far. It decides which of a character's lines for an occasion comes next.</summary>
    int linesSpoken;

    /// <summary>Lets the client load the voices of the party and of all bosses on the floor, who speak in their cut-scenes.</summary>
    public void Load(Run run)
    {
        foreach (var being in run.Floor.Beings.Where(being => being.Side == Side.Party || being.Species.Boss))
        {
            int creature = Looks.Of(being.Species).Creature;
            if (VoiceOf(creature) is not { } voice) continue;
            bool isNew = loadedBanks.Add(voice.BankName.Text);
            if (isNew) SOUND__LOAD_BANK_FOR_CHARACTER_VOICE.Write(commands.Next(), creature);
        }
    }

    public void ReleaseAll()
    {
        if (loadedBanks.Count > 0) SOUND__ALL_CLEAR_BANK.Write(commands.Next(), [.. loadedBanks]);
        loadedBanks.Clear();
    }

    public void AdvanceTime(float seconds) => silenceLeft -= seconds;

    public void Speak(int creature, Saying saying)
    {
        if (silenceLeft > 0 || VoiceOf(creature) is not { } voice) return;
        uint[] lines = [.. LinesFor(saying, voice).Where(line => line != 0)];
        if (lines.Length == 0) return;
        silenceLeft = Silence;
        uint line = lines[linesSpoken % lines.Length];
        linesSpoken++;
        var sound = MasterTables.Shared.Row<dg.sound.DataInfo>(line)!;
        SOUND__PLAY_SE.Write(commands.Next(), core.Texts.Word(KorvoConst.AsciiChannel.Sound, sound.SymbolId));
    }

    /// <summary>Returns the voice of a creature: its sound bank, and its lines for each occasion. Returns null if the creature has none.</summary>
    static dg.voice.set.DataInfo? VoiceOf(int creature)
    {
        var row = MasterTables.Shared.Row<dg.creature.DataInfo>((uint)creature);
        return MasterTables.Shared.Row<dg.voice.set.DataInfo>(row?.VoiceSet ?? 0);
    }

    static uint[] LinesFor(Saying saying, dg.voice.set.DataInfo voice) => saying switch
    {
        Saying.EnterDungeon => voice.EnterDungeonVoice,
        Saying.Attack => voice.AttackVoice,
        Saying.Damage => voice.DamageVoice,
        Saying.Dead => voice.DeadVoice,
        Saying.LevelUp => voice.LevelUpVoice,
        _ => [],
    };
}
