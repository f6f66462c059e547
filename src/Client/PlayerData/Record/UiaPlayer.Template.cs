using System.Collections.ObjectModel;
using System.Text.Json.Serialization;
using Quorlane.Client.Backend;

namespace Quorlane.Client.PlayerData;

public sealed partial class UiaPlayer
{
    [Section("template")] public CPlayerTemplate PlayerTemplate { get; private set; } = [];

    /// <summary>Lotteries in which the player draws again and again, until one result is the right one.</summary>
    public sealed class CPlayerTemplate : Collection<CRedrawGacha>
    {
        public IReadOnlyList<CRedrawGacha> RedrawGachaList => this;

        /// <param name="date">The server's time.</param>
        public void SetRedrawGachaResult(int id, List<string> gachaResultItemNameList, long date)
        {
            if (Find(id) == null) Add(new(id));
            Find(id)!.SetDrawResult(gachaResultItemNameList, date);
        }

        public long GetRedrawGachaDrawnDate(int id) => Find(id)?.DrawnDate ?? 0;
        public List<string> GetRedrawGachaData(int id) => Find(id)?.RedrawData ?? [];
        public int GetRedrawCount(int id) => Find(id)?.DrawCount ?? 0;

        /// <summary>The player has decided.</summary>
        public void SetFixDate(int id) => Find(id)?.SetFixDate();

        /// <summary>Those in which the player has decided.</summary>
        public List<int> GetDrawnGachaList() => [.. this.Where(gacha => gacha.FixDate != 0).Select(gacha => gacha.Id)];

        protected override void InsertItem(int index, CRedrawGacha item)
        {
            if (Find(item.Id) == null) base.InsertItem(index, item);
        }

        CRedrawGacha? Find(int id) => this.FirstOrDefault(gacha => gacha.Id == id);
    }

    [JsonNumberHandling(SectionAttribute.AsTexts)]
    public sealed class CRedrawGacha(int id)
    {
        List<string> drawn = [];

        public CRedrawGacha() : this(0) { }

        public int Id { get; private set; } = id;
        public int DrawCount { get; private set; }

        /// <summary>What came last. Nobody can decide for it after a new start of the game, so it is not read back.</summary>
        public List<string> RedrawData { get => drawn; private set { } }

        // In seconds since 1970.
        public long DrawnDate { get; private set; }
        public long FixDate { get; private set; }

        public void SetDrawResult(List<string> gachaResultItemNameList, long date)
        {
            drawn = gachaResultItemNameList;
            DrawnDate = date;
            DrawCount++;
        }

        public void SetFixDate() => FixDate = SkUtil.ToUnixTime(GameData.GetNow());
    }
}
