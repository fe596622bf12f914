namespace Skelmoor;

/// <summary>
/// Places the numbers that rise over a fight. Each starts above its victim's bar, follows the victim, and rises until it reaches another
/// bar, an older number, a word or a face, so that it never covers them.
/// </summary>
public sealed class NumberRoom
{
    /// <summary>Minimum distance between two numbers. Any closer side by side, 13 and 11 would be read as 1311.</summary>
    const float Aside = 6, Above = 1;

    /// <summary>Farther away, a number would seem to belong to another unit.</summary>
    const float Farthest = 30;

    /// <summary>
    /// How far a number may move aside if there is no room over its victim. Moving aside is preferred to moving up or down.
    /// </summary>
    static readonly float[] sideSteps = [0, -12, 12, -22, 22];
    const float WeightOfAside = 0.7f;

    /// <summary>Height of a row, in heights of a word. A word without room starts one or more rows higher.</summary>
    const float RowOfWords = 1.45f;
    const int MostRowsOfWords = 3;

    /// <summary>How long a word is visible.</summary>
    const float FreshSeconds = 0.85f;

    /// <summary>Speed of a number whose way has become free, in units per second.</summary>
    const float FastestRise = 300;

    /// <summary>Oldest first.</summary>
    readonly List<FxDamageText> shown = [];
    readonly List<FxDamageWordEffect.Word> words = [];

    /// <summary>Starting areas of the last words. All rise at the same speed, so words that start apart stay apart.</summary>
    readonly List<(Area Room, double Since)> freshWords = [];

    /// <summary>Everything else that has to stay readable, as of the last frame.</summary>
    readonly List<Area> signs = [];

    /// <summary>
    /// Adds damage to the victim's latest number of this colour. Returns false if there is none that can still be added to.
    /// </summary>
    public bool AddUp(CommonBehaviour? victim, Color fill, int loss)
    {
        if (victim == null)
            return false;
        var number = shown.Find(it => it.Exists() && it.Victim == victim && it.Fill == fill && it.AddsUp);
        number?.Add(loss);
        return number != null;
    }

    /// <summary>Finds a place for a new number.</summary>
    /// <returns>false if there is no room, as after an explosion</returns>
    public bool TryAdd(FxDamageText number)
    {
        Forget();
        if (!TryMakeWay(number, shown.Count))
            return false;
        shown.Add(number);
        return true;
    }

    /// <summary>Finds a place for a word, which mustn't cover another word or a face.</summary>
    /// <returns>how much higher than wanted it has to start; null if there is no room</returns>
    internal float? FindForWord(Area wanted)
    {
        freshWords.RemoveAll(static it => it.Since < Clock.Fixed - FreshSeconds);
        for (int row = 0; row < MostRowsOfWords; row++)
        {
            float higher = row * RowOfWords * wanted.Size.Y;
            var room = Moved(wanted, new Vector2(0, higher));
            var roomAtEnd = Moved(room, new Vector2(0, FxDamageText.MoveDist));
            if (freshWords.Exists(it => it.Room.Overlaps(room)) || !GameController.Instance.BattleEffects.Faces.IsFree(roomAtEnd))
                continue;
            freshWords.Add((room, Clock.Fixed));
            return higher;
        }
        return null;
    }

    /// <summary>Keeps the numbers away from this word.</summary>
    internal void Avoid(FxDamageWordEffect.Word word)
    {
        if (!words.Contains(word))
            words.Add(word);
    }

    /// <summary>Moves all numbers to their positions in this frame.</summary>
    /// <param name="taken">faces, bars and everything else that doesn't move out of the way</param>
    public void Settle(List<Area> taken)
    {
        Forget();
        signs.Clear();
        signs.AddRange(taken);
        foreach (var word in words)
            signs.Add(word.Room);
        for (int i = 0; i < shown.Count; i++)
            MoveAlong(shown[i], i);
    }

    void Forget()
    {
        shown.RemoveAll(static it => !it.Exists() || it.Tint.A <= 0);
        words.RemoveAll(static it => !it.Exists() || !it.Object.ActiveInTree || it.Tint.A <= 0);
    }

    /// <param name="older">how many numbers are older, and have priority over this one</param>
    void MoveAlong(FxDamageText number, int older)
    {
        number.FollowVictim();
        // A unit may have walked under it.
        if (!TryMakeWay(number, older))
        {
            number.Object.Destroy();
            return;
        }
        float rise = MathF.Min(number.Object.Position.Y - number.SeenY, FastestRise * Clock.Delta);
        if (rise > 0)
            number.SeenY += MathF.Min(rise, FindHeadroom(number.Room, older));
    }

    /// <summary>Moves the number to the nearest free place. Returns false if there is none nearby.</summary>
    bool TryMakeWay(FxDamageText number, int older)
    {
        if (IsFree(number.Room, older))
            return true;
        float movedUpBefore = number.SeenY - number.Object.Position.Y;
        float shortest = float.MaxValue;
        Vector2? found = null;
        foreach (float aside in sideSteps)
        {
            float? up = FindNearest(Moved(number.Room, new Vector2(aside, 0)), older);
            if (up == null || MathF.Abs(movedUpBefore + up.Value) > Farthest)
                continue;
            float distance = MathF.Abs(up.Value) + WeightOfAside * MathF.Abs(aside);
            if (distance < shortest)
            {
                shortest = distance;
                found = new Vector2(aside, up.Value);
            }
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
            StopUnder(sign);
        for (int i = 0; i < older; i++)
            StopUnder(Spaced(shown[i].Room));
        return headroom;

        void StopUnder(Area sign)
        {
            if (sign.Left < room.Right && room.Left < sign.Right && sign.Top > room.Top)
                headroom = MathF.Max(0, MathF.Min(headroom, sign.Bottom - Above - room.Top));
        }
    }

    /// <summary>Returns how far up (or, if negative, down) the nearest free place is.</summary>
    float? FindNearest(Area room, int older)
    {
        if (IsFree(room, older))
            return 0;
        float? nearest = null;
        foreach (var sign in signs)
            TryAboveAndBelow(sign);
        for (int i = 0; i < older; i++)
            TryAboveAndBelow(Spaced(shown[i].Room));
        return nearest;

        void TryAboveAndBelow(Area sign)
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
