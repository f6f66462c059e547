using System.Collections.ObjectModel;
using System.Text.Json.Serialization;
using Quorlane.Client.Backend;

namespace Quorlane.Client.PlayerData;

public sealed partial class UiaPlayer
{
    [Section("template")] public CPlayerTemplate PlayerTemplate { get; private set; } = [];

    /// <summary>Lotteries where the player can draw again and again, and then keeps one result.</summary>
    public sealed class CPlayerTemplate : Collection<CRedrawGacha>
    {
        public IReadOnlyList<CRedrawGacha> RedrawGachaList => this;

        /// <summary>Stores what the player has just drawn from a lottery.</summary>
        /// <param name="date">The time of the draw on the server, in seconds since 1970.</param>
        public void SetRedrawGachaResult(int id, List<string> gachaResultItemNameList, long date)
        {
            if (Find(id) == null) Add(new(id));
            Find(id)!.SetDrawResult(gachaResultItemNameList, date);
        }

        public long GetRedrawGachaDrawnDate(int id) => Find(id)?.DrawnDate ?? 0;
        public List<string> GetRedrawGachaData(int id) => Find(id)?.RedrawData ?? [];
        public int GetRedrawCount(int id) => Find(id)?.DrawCount ?? 0;

        /// <summary>Saves that the player has chosen to keep the result of a lottery.</summary>
        public void SetFixDate(int id) => Find(id)?.SetFixDate();

        /// <summary>Returns the ids of the lotteries where the player has decided to keep what he has drawn, instead of drawing again.</summary>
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
        List<string> itemsOfLastDraw = [];

        /// <summary>Creates an empty record, which is then filled with saved data.</summary>
        public CRedrawGacha() : this(0) { }

        public int Id { get; private set; } = id;
        public int DrawCount { get; private set; }

        /// <summary>The items from the last draw, which the player can keep until the game is closed. They are not loaded at the next start.</summary>
        public List<string> RedrawData
        {
            get => itemsOfLastDraw;
            // Ignore the loaded value. The setter only exists because properties without a setter are not saved.
            private set { }
        }

        /// <summary>The time when the player last drew from this lottery, in seconds since 1970; 0 if he never did.</summary>
        public long DrawnDate { get; private set; }
        /// <summary>The time when the player decided to keep the drawn items, in seconds since 1970; 0 if he has not done so.</summary>
        public long FixDate { get; private set; }

        public void SetDrawResult(List<string> gachaResultItemNameList, long date)
        {
            itemsOfLastDraw = gachaResultItemNameList;
            DrawnDate = date;
            DrawCount++;
        }

        public void SetFixDate() => FixDate = SkUtil.ToUnixTime(GameData.GetNow());
    }
}
