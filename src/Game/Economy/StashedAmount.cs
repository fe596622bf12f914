namespace Skelmoor;

/// <summary>
/// An amount that is displayed later than it is owned: the stash contains what flying icons still carry, and each icon that lands shows
/// its share. Used for coins, XP, fuel and the safe. Game rules use the held amount, bars the shown one.
/// </summary>
/// <param name="name">for the log</param>
/// <param name="revealer">the method that reveals it, for the log</param>
/// <param name="max">the maximum; any excess is lost</param>
public sealed class StashedAmount(string name, string revealer, Func<int> max)
{
    /// <param name="current">the new amount</param>
    public delegate void ChangedDelegate(int current, int delta);

    public int Held { get; private set; }
    public int Stash { get; private set; }

    /// <summary>The amount on bars. Negative if the player spends faster than the icons land.</summary>
    public int Shown => Held - Stash;

    public bool IsFull => Held >= max();

    /// <summary>Whether gains raise <see cref="ShownChanged"/> before <see cref="HeldChanged"/>.</summary>
    public bool ShowsGainsFirst { get; init; }

    public event ChangedDelegate HeldChanged = delegate { };
    public event ChangedDelegate ShownChanged = delegate { };

    /// <summary>Sets the saved amount without raising an event.</summary>
    public void Load(int held)
    {
        Held = held;
        Stash = 0;
    }

    /// <summary>Shows the whole stash whenever a scene starts, because the icons of the last scene are gone.</summary>
    public void RevealWithEachScene() => Game.Instance.SceneControllerChanged += _ => Reveal(Stash);

    public void Add(int amount)
    {
        if (amount == 0)
            return;
        int added = Take(amount);
        if (ShowsGainsFirst)
            Raise(ShownChanged, Shown, added);
        Raise(HeldChanged, Held, added);
        if (!ShowsGainsFirst)
            Raise(ShownChanged, Shown, added);
    }

    /// <summary>Adds to the held amount, but not yet to the shown one, which an animation will update.</summary>
    public void AddToStash(int amount)
    {
        int added = Take(amount);
        Stash += added;
        Raise(HeldChanged, Held, added);
    }

    /// <summary>Hides an amount, so that an animation can show it again.</summary>
    public void Hide(int amount)
    {
        Stash += amount;
        Raise(ShownChanged, Shown, -amount);
    }

    /// <summary>Shows a part of the stash, because its icon has landed.</summary>
    public void Reveal(int amount)
    {
        if (amount < 1)
            return;
        // Icons also fly for the excess.
        if (Stash < amount && !IsFull)
            Log.Warning($"{revealer}: not enough {name} in stash, requested {amount}, in stash {Stash}");
        int revealed = Math.Min(Stash, amount);
        Stash -= revealed;
        Raise(ShownChanged, Shown, revealed);
    }

    /// <exception cref="InvalidOperationException">less than this amount is held, or it is negative; nothing has changed</exception>
    public void Remove(int amount)
    {
        if (amount < 0 || Held < amount)
            throw new InvalidOperationException($"{amount} {Held}");
        if (amount == 0)
            return;
        Held -= amount;
        DoublePress.NotePayment();
        Raise(HeldChanged, Held, -amount);
        Raise(ShownChanged, Shown, -amount);
    }

    int Take(int amount)
    {
        if (amount < 0)
            throw new InvalidOperationException($"{name}: can't add {amount}");
        int added = Math.Clamp(max() - Held, 0, amount);
        Held += added;
        return added;
    }

    // An exception in a bar must not cost the player anything.
    static void Raise(ChangedDelegate changed, int current, int delta) => Log.Guard(() => changed(current, delta));
}
