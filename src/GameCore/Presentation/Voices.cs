using Quorlane.GameCore.Data;
using Quorlane.Rules;
using static Quorlane.Records.FromNativeCommand;

namespace Quorlane.GameCore.Presentation;

/// <summary>The occasions on which a party member speaks.</summary>
enum Saying { None, EnterDungeon, Attack, Damage, Dead, LevelUp }

/// <summary>Lets the members of the party speak, one at a time. As long as a voice is not loaded, its character is silent.</summary>
sealed class Voices(Core core, CommandQueue commands)
{
    /// <summary>Seconds after the start of a line until the next one may begin.</summary>
    const float Silence = 1;

    readonly HashSet<string> held = [];
    float quiet;
    int said;

    /// <summary>Lets the client load the voices of the party and of all bosses on the floor. Bosses speak in their cut-scenes.</summary>
    public void Hold(Run run)
    {
        foreach (var being in run.Floor.Beings.Where(being => being.Side == Side.Party || being.Species.Boss))
        {
            int creature = Looks.Of(being.Species).Creature;
            if (SetOf(creature) is { } voices && held.Add(voices.BankName.Text)) SOUND__LOAD_BANK_FOR_CHARACTER_VOICE.Write(commands.Next(), creature);
        }
    }

    public void ReleaseAll()
    {
        if (held.Count > 0) SOUND__ALL_CLEAR_BANK.Write(commands.Next(), [.. held]);
        held.Clear();
    }

    public void Pass(float time) => quiet -= time;

    public void Speak(int creature, Saying saying)
    {
        if (quiet > 0 || SetOf(creature) is not { } voices) return;
        uint[] lines = [.. LinesFor(saying, voices).Where(line => line != 0)];
        if (lines.Length == 0) return;
        quiet = Silence;
        var line = MasterTables.Shared.Row<dg.sound.DataInfo>(lines[said++ % lines.Length])!;
        SOUND__PLAY_SE.Write(commands.Next(), core.Texts.Word(KorvoConst.AsciiChannel.Sound, line.SymbolId));
    }

    static dg.voice.set.DataInfo? SetOf(int creature) =>
        MasterTables.Shared.Row<dg.voice.set.DataInfo>(MasterTables.Shared.Row<dg.creature.DataInfo>((uint)creature)?.VoiceSet ?? 0);

    static uint[] LinesFor(Saying saying, dg.voice.set.DataInfo voices) => saying switch
    {
        Saying.EnterDungeon => voices.EnterDungeonVoice,
        Saying.Attack => voices.AttackVoice,
        Saying.Damage => voices.DamageVoice,
        Saying.Dead => voices.DeadVoice,
        Saying.LevelUp => voices.LevelUpVoice,
        _ => [],
    };
}
