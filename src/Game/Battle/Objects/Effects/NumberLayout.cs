namespace Skelmoor;

/// <summary>
/// Places the numbers that rise over a fight. Each starts above its victim's bar, follows the victim, and rises until it reaches another
/// bar, an older number, a word or a face, so that it never covers them.
/// </summary>
public sealed class NumberLayout
{
    /// <summary>Minimum distance between two numbers. Any closer side by side, 13 and 11 would be read as 1311.</summary>
    const float SpacingX = 6, SpacingY = 1;

    /// <summary>How far up or down a number may be moved. Farther away, it would seem to belong to another unit.</summary>
    const float MaxDistance = 30;

    /// <summary>
    /// How far a number may move aside if there is no room over its victim. Moving aside is preferred to moving up or down.
    /// </summary>
    static readonly float[] sideSteps = [0, -12, 12, -22, 22];
    const float SideWeight = 0.7f;

    /// <summary>Height of a row, in heights of a word. A word without room starts one or more rows higher.</summary>
    const float WordRowHeight = 1.45f;
    const int MaxWordRows = 3;

    /// <summary>How long a word is visible.</summary>
    const float WordSeconds = 0.85f;

    /// <summary>Speed at which a number rises after an obstacle above it has gone, in units per second.</summary>
    const float MaxRiseSpeed = 300;

    /// <summary>Oldest first.</summary>
    readonly List<FxDamageText> shown = [];
    readonly List<FxDamageWordEffect.Word> words = [];

    /// <summary>Starting areas of the last words. All rise at the same speed, so words that don't overlap at the start never do.</summary>
    readonly List<(Bounds Area, double Since)> recentWords = [];

    /// <summary>Everything else that has to stay readable, as of the last frame.</summary>
    readonly List<Bounds> obstacles = [];

    /// <summary>
    /// Adds damage to the victim's latest number of this colour. Returns false if there is none that can still be added to.
    /// </summary>
    public bool TryMerge(CommonBehaviour? victim, Color fill, int damage)
    {
        if (victim == null)
            return false;

        var number = shown.Find(it => it.Exists() && it.Victim == victim && it.FillColor == fill && it.CanMerge);
        number?.Add(damage);
        return number != null;
    }

    /// <summary>Finds a place for a new number.</summary>
    /// <returns>false if there is no room, as after an explosion</returns>
    public bool TryAdd(FxDamageText number)
    {
        Cleanup();
        if (!TryMoveToFreeSpot(number, shown.Count))
            return false;

        shown.Add(number);
        return true;
    }

    /// <summary>Finds a place for a word, which mustn't cover another word or a face.</summary>
    /// <returns>how far above this area the word has to start; null if there is no room</returns>
    internal float? ReserveWordOffsetY(Bounds preferredArea)
    {
        recentWords.RemoveAll(it => it.Since < Clock.Fixed - WordSeconds);

        for (int row = 0; row < MaxWordRows; row++)
        {
            float offsetY = row * WordRowHeight * preferredArea.Size.Y;
            var area = Moved(preferredArea, new Vector2(0, offsetY));
            var endArea = Moved(area, new Vector2(0, FxDamageText.MoveDist));
            bool coversWord = recentWords.Exists(it => it.Area.Overlaps(area));
            bool coversFace = !GameController.Instance.BattleEffects.Faces.IsFree(endArea);
            if (coversWord || coversFace)
                continue;

            recentWords.Add((area, Clock.Fixed));
            return offsetY;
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
    public void Update(List<Bounds> taken)
    {
        Cleanup();
        obstacles.Clear();
        obstacles.AddRange(taken);

        foreach (var word in words)
            obstacles.Add(word.ScreenArea);

        for (int i = 0; i < shown.Count; i++)
            MoveOrRemove(shown[i], i);
    }

    void Cleanup()
    {
        shown.RemoveAll(it => !it.Exists() || it.Tint.A <= 0);
        words.RemoveAll(it => !it.Exists() || !it.Object.ActiveInTree || it.Tint.A <= 0);
    }

    /// <param name="olderCount">how many numbers are older, and have priority over this one</param>
    void MoveOrRemove(FxDamageText number, int olderCount)
    {
        number.FollowVictim();

        // A unit may have walked under it.
        if (!TryMoveToFreeSpot(number, olderCount))
        {
            number.Object.Destroy();
            return;
        }

        float rise = MathF.Min(number.Object.Position.Y - number.VisualY, MaxRiseSpeed * Clock.DeltaTime);
        if (rise > 0)
            number.VisualY += MathF.Min(rise, FindHeadroom(number.ScreenArea, olderCount));
    }

    /// <summary>Moves the number to the nearest free place. Returns false if there is none nearby.</summary>
    bool TryMoveToFreeSpot(FxDamageText number, int olderCount)
    {
        if (IsFree(number.ScreenArea, olderCount))
            return true;

        float previousOffsetY = number.VisualY - number.Object.Position.Y;
        float shortest = float.MaxValue;
        Vector2? bestOffset = null;
        foreach (float offsetX in sideSteps)
        {
            float? offsetY = FindNearestOffsetY(Moved(number.ScreenArea, new Vector2(offsetX, 0)), olderCount);
            if (offsetY == null || MathF.Abs(previousOffsetY + offsetY.Value) > MaxDistance)
                continue;

            float distance = MathF.Abs(offsetY.Value) + SideWeight * MathF.Abs(offsetX);
            if (distance < shortest)
            {
                shortest = distance;
                bestOffset = new Vector2(offsetX, offsetY.Value);
            }
        }

        if (bestOffset is not { } offset)
            return false;

        number.Object.Position += new Vector3(offset.X, 0, 0);
        number.VisualY += offset.Y;
        return true;
    }

    /// <summary>Returns how far this area can rise before it reaches something.</summary>
    float FindHeadroom(Bounds area, int olderCount)
    {
        float headroom = float.MaxValue;
        foreach (var obstacle in obstacles)
            StopUnder(obstacle);

        for (int i = 0; i < olderCount; i++)
            StopUnder(Spaced(shown[i].ScreenArea));

        return headroom;

        void StopUnder(Bounds obstacle)
        {
            bool isAbove = obstacle.Left < area.Right && area.Left < obstacle.Right && obstacle.Top > area.Top;
            if (!isAbove)
                return;

            float gap = MathF.Max(0, obstacle.Bottom - SpacingY - area.Top);
            headroom = MathF.Min(headroom, gap);
        }
    }

    /// <summary>Returns how far up (or, if negative, down) the nearest free place is.</summary>
    float? FindNearestOffsetY(Bounds area, int olderCount)
    {
        if (IsFree(area, olderCount))
            return 0;

        float? nearest = null;
        foreach (var obstacle in obstacles)
            TryAboveAndBelow(obstacle);

        for (int i = 0; i < olderCount; i++)
            TryAboveAndBelow(Spaced(shown[i].ScreenArea));

        return nearest;

        void TryAboveAndBelow(Bounds obstacle)
        {
            if (obstacle.Left >= area.Right || area.Left >= obstacle.Right)
                return;

            TryOffset(obstacle.Top + SpacingY - area.Bottom);
            TryOffset(obstacle.Bottom - SpacingY - area.Top);
        }

        void TryOffset(float offsetY)
        {
            bool isNearer = MathF.Abs(offsetY) < MathF.Abs(nearest ?? MaxDistance);
            if (isNearer && IsFree(Moved(area, new Vector2(0, offsetY)), olderCount))
                nearest = offsetY;
        }
    }

    bool IsFree(Bounds area, int olderCount)
    {
        foreach (var obstacle in obstacles)
        {
            if (obstacle.Overlaps(area))
                return false;
        }

        for (int i = 0; i < olderCount; i++)
        {
            if (Spaced(shown[i].ScreenArea).Overlaps(area))
                return false;
        }

        return true;
    }

    static Bounds Spaced(Bounds number) => number with { Left = number.Left - SpacingX, Right = number.Right + SpacingX };

    static Bounds Moved(Bounds area, Vector2 by) => new(area.Left + by.X, area.Bottom + by.Y, area.Right + by.X, area.Top + by.Y);
}
