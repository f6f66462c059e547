using Quorlane.GameCore.Data;
using Quorlane.Rules;

namespace Quorlane.DungeonTrial;

/// <summary>Plays the story from its beginning with new accounts, and tells of each dungeon how often they had to try.</summary>
sealed class StoryTrial
{
    /// <summary>Whoever has not come through by then gives the story up.</summary>
    const int MostTries = 10;

    /// <summary>A dungeon, and who has come there.</summary>
    sealed class Chapter(Dungeon dungeon)
    {
        readonly List<int> tries = [];
        int failures, members, levels, stamina;

        public Trial Trial { get; } = new();

        public void Arrive(Account account)
        {
            members += account.Levels.Count;
            levels += account.Levels.Sum();
            stamina += account.Stamina;
        }

        public void Leave(int count, bool isThrough)
        {
            if (isThrough) tries.Add(count);
            else failures++;
        }

        int Accounts => tries.Count + failures;
        int ThroughBy(int most) => tries.Count(count => count <= most) * 100 / Accounts;

        public override string ToString() =>
            $"{dungeon.Code} {dungeon.Name} (level {dungeon.Level}): {ThroughBy(1)}% came through at once, {ThroughBy(2)}% by the second time, {ThroughBy(MostTries)}% at all\n"
            + $"  {Accounts} accounts with {members / (double)Accounts:0.#} members of level {levels / members}; {dungeon.Data()!.Stamina} of {stamina / Accounts} stamina\n{Trial.Report}";
    }

    readonly Dictionary<Dungeon, Chapter> chapters = [];

    public static IEnumerable<object> Of(int accounts)
    {
        var trial = new StoryTrial();
        for (uint number = 1; number <= accounts; number++) trial.Play(new(), number);
        return trial.chapters.Values;
    }

    void Play(Account account, uint number)
    {
        while (account.Next is { } dungeon)
        {
            if (!chapters.TryGetValue(dungeon, out var chapter)) chapter = chapters[dungeon] = new(dungeon);
            bool isThrough = false;
            int tries = 0;
            while (!isThrough && tries < MostTries)
            {
                uint seed = number * MostTries + (uint)tries;
                var run = chapter.Trial.Play(seed, () => account.SetOut(dungeon, seed));
                if (tries++ == 0) chapter.Arrive(account);
                if (run == null) break;
                account.ComeHome(run);
                isThrough = run.Ending == Outcome.Clear;
            }
            chapter.Leave(tries, isThrough);
            if (!isThrough) return;
        }
    }
}
