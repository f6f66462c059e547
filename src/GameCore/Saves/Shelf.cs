using System.Collections;

namespace Quorlane.GameCore;

/// <summary>An item or character that the player owns. Each has a unique id.</summary>
interface IOwned
{
    int Id { get; }
}

/// <summary>A long list of items or characters, divided into sections, so that a save sends only those that have changed.</summary>
sealed class Shelf<T> : IReadOnlyCollection<T> where T : class, IOwned
{
    /// <summary>The sections of a list are numbered in steps of this size: 0, 100, 200 and so on.</summary>
    const int Step = 100;

    /// <summary>A part of a long list of items or characters. Each part is saved separately.</summary>
    public sealed class Board
    {
        public List<T> Things { get; set; } = [];
    }

    readonly Section<Board>[] boards;
    readonly int size;

    /// <param name="size">The highest number of elements in the whole list.</param>
    public Shelf(SaveData save, string kind, int sections, int size)
    {
        this.size = size;
        boards = [.. Enumerable.Range(0, sections).Select(number => save.Add<Board>(kind, number * Step))];
    }

    public int Count => boards.Sum(board => board.Value.Things.Count);
    public bool IsFull => Count >= size;

    public T? Find(int id)
    {
        if (id <= 0) return null;
        foreach (var board in boards)
            if (board.Value.Things.Find(thing => thing.Id == id) is { } found) return found;
        return null;
    }

    /// <summary>Adds an element to the first section that is not full. All sections have the same capacity.</summary>
    public void Add(T thing) => boards.First(board => board.Value.Things.Count * boards.Length < size).Value.Things.Add(thing);

    /// <summary>Replaces the element that has the same id.</summary>
    public void Replace(T thing)
    {
        var things = boards.Select(board => board.Value.Things).First(things => things.Exists(other => other.Id == thing.Id));
        things[things.FindIndex(other => other.Id == thing.Id)] = thing;
    }

    public bool Remove(T thing) => Array.Exists(boards, board => board.Value.Things.Remove(thing));

    public IEnumerator<T> GetEnumerator() => boards.SelectMany(board => board.Value.Things).GetEnumerator();
    IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();
}
