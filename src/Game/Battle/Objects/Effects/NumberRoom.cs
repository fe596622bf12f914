namespace Skelmoor;

/// <summary>
/// The air over a fight, in which numbers rise. Each begins above its victim's bar, goes along with the victim, and rises until it comes
/// under another bar, an older number, a word or a face. So none ever lies on what has to be read.
/// </summary>
public sealed class NumberRoom
{
    /// <summary>Nearer ones side by side would be read as one: 13 and 11 as 1311.</summary>
    const float Aside = 6, Above = 1;

    /// <summary>Farther from its victim a number would seem to be somebody else's.</summary>
    const float Farthest = 30;

    /// <summary>Where else one may go if there is no room over the victim's head, and what a unit aside counts against one upwards.</summary>
    static readonly float[] besides = [0, -12, 12, -22, 22];
    const float WeightOfAside = 0.7f;

    /// <summary>A word that has to stand above others does so in rows, of which each takes so many heights of a word.</summary>
    const float RowOfWords = 1.45f;
    const int MostRowsOfWords = 3;

    /// <summary>As long as a word is still seen.</summary>
    const float FreshSeconds = 0.85f;

    /// <summary>Units a second, for one whose way has become free.</summary>
    const float FastestRise = 300;

    /// <summary>The oldest first.</summary>
    readonly List<FxDamageText> shown = [];
    readonly List<FxDamageWordEffect.Word> words = [];

    /// <summary>Where the last ones began. All rise alike, so what is apart there stays so.</summary>
    readonly List<(Area Room, double Since)> freshWords = [];

    /// <summary>What else has to stay readable, as it was in the last frame.</summary>
    readonly List<Area> signs = [];

    /// <summary>A loss that follows another of the same victim closely joins its number.</summary>
    public bool AddUp(CommonBehaviour? victim, Color fill, int loss)
    {
        if (victim == null || shown.Find(it => it.Exists() && it.Victim == victim && it.Fill == fill && it.AddsUp) is not { } number)
            return false;
        number.Add(loss);
        return true;
    }

    /// <returns>false where a blast has left so many that one more could only lie on them</returns>
    public bool TryAdd(FxDamageText number)
    {
        Forget();
        if (!TryMakeWay(number, shown.Count))
            return false;
        shown.Add(number);
        return true;
    }

    /// <summary>A word that would lie over another, or over a face, stands above it.</summary>
    /// <returns>how much higher it has to begin; none if there is no room</returns>
    internal float? FindForWord(Area wanted)
    {
        freshWords.RemoveAll(static it => it.Since < Clock.Fixed - FreshSeconds);
        for (int row = 0; row < MostRowsOfWords; row++)
        {
            float higher = row * RowOfWords * wanted.Size.Y;
            var room = Moved(wanted, new Vector2(0, higher));
            if (freshWords.Exists(it => it.Room.Overlaps(room))
                || !GameController.Instance.BattleEffects.Faces.IsFree(Moved(room, new Vector2(0, FxDamageText.MoveDist))))
                continue;
            freshWords.Add((room, Clock.Fixed));
            return higher;
        }
        return null;
    }

    /// <summary>The numbers will rise under it.</summary>
    internal void Avoid(FxDamageWordEffect.Word word)
    {
        if (!words.Contains(word))
            words.Add(word);
    }

    /// <param name="taken">faces, bars and all else that keeps its place in this frame</param>
    public void Settle(List<Area> taken)
    {
        Forget();
        signs.Clear();
        signs.AddRange(taken);
        foreach (var word in words)
            signs.Add(word.Room);
        for (int i = 0; i < shown.Count; i++)
            Lead(shown[i], i);
    }

    void Forget()
    {
        shown.RemoveAll(static it => !it.Exists() || it.Tint.A <= 0);
        words.RemoveAll(static it => !it.Exists() || !it.Object.ActiveInTree || it.Tint.A <= 0);
    }

    void Lead(FxDamageText number, int older)
    {
        number.FollowVictim();
        // Somebody may have walked under it.
        if (!TryMakeWay(number, older))
        {
            number.Object.Destroy();
            return;
        }
        float rise = MathF.Min(number.Object.Position.Y - number.SeenY, FastestRise * Clock.Delta);
        if (rise > 0)
            number.SeenY += MathF.Min(rise, FindHeadroom(number.Room, older));
    }

    /// <summary>To the next free place, which is best over the victim's head.</summary>
    bool TryMakeWay(FxDamageText number, int older)
    {
        if (IsFree(number.Room, older))
            return true;
        float off = number.SeenY - number.Object.Position.Y, shortest = float.MaxValue;
        Vector2? found = null;
        foreach (float aside in besides)
        {
            if (FindNearest(Moved(number.Room, new Vector2(aside, 0)), older) is not { } up || MathF.Abs(off + up) > Farthest)
                continue;
            float distance = MathF.Abs(up) + WeightOfAside * MathF.Abs(aside);
            if (distance < shortest)
                (shortest, found) = (distance, new Vector2(aside, up));
        }
        if (found is not { } way)
            return false;
        number.Object.Position += new Vector3(way.X, 0, 0);
        number.SeenY += way.Y;
        return true;
    }

    float FindHeadroom(Area room, int older)
    {
        float headroom = float.MaxValue;
        foreach (var sign in signs)
            Look(sign);
        for (int i = 0; i < older; i++)
            Look(Spaced(shown[i].Room));
        return headroom;

        void Look(Area sign)
        {
            if (sign.Left < room.Right && room.Left < sign.Right && sign.Top > room.Top)
                headroom = MathF.Max(0, MathF.Min(headroom, sign.Bottom - Above - room.Top));
        }
    }

    /// <summary>How far up or down the next free place is.</summary>
    float? FindNearest(Area room, int older)
    {
        if (IsFree(room, older))
            return 0;
        float? nearest = null;
        foreach (var sign in signs)
            TryBeside(sign);
        for (int i = 0; i < older; i++)
            TryBeside(Spaced(shown[i].Room));
        return nearest;

        void TryBeside(Area sign)
        {
            if (sign.Left >= room.Right || room.Left >= sign.Right)
                return;
            Try(sign.Top + Above - room.Bottom);
            Try(sign.Bottom - Above - room.Top);
        }

        void Try(float way)
        {
            if (MathF.Abs(way) < MathF.Abs(nearest ?? Farthest) && IsFree(Moved(room, new Vector2(0, way)), older))
                nearest = way;
        }
    }

    bool IsFree(Area room, int older)
    {
        foreach (var sign in signs)
        {
            if (sign.Overlaps(room))
                return false;
        }
        for (int i = 0; i < older; i++)
        {
            if (Spaced(shown[i].Room).Overlaps(room))
                return false;
        }
        return true;
    }

    static Area Spaced(Area number) => number with { Left = number.Left - Aside, Right = number.Right + Aside };

    static Area Moved(Area room, Vector2 by) => new(room.Left + by.X, room.Bottom + by.Y, room.Right + by.X, room.Top + by.Y);
}
