namespace Skelmoor;

/// <summary>
/// Something that the player owns before he sees it: what flying icons still carry lies in the stash, and each one that lands shows
/// its share. Coins, XP, fuel and the safe all count this way. Rules ask for what is held, bars for what is shown.
/// </summary>
/// <param name="name">for the log</param>
/// <param name="revealer">the code that takes it out of the stash, for the log</param>
/// <param name="max">more is never held; what doesn't fit is lost</param>
public sealed class StashedAmount(string name, string revealer, Func<int> max)
{
    /// <param name="current">the new amount</param>
    public delegate void ChangedDelegate(int current, int delta);

    public int Held { get; private set; }
    public int Stash { get; private set; }

    /// <summary>What bars show. Below zero if the player spends faster than the icons land.</summary>
    public int Shown => Held - Stash;

    public bool IsFull => Held >= max();

    /// <summary>Whether bars hear of a gain before the rules do.</summary>
    public bool ShowsGainsFirst { get; init; }

    public event ChangedDelegate HeldChanged = delegate { };
    public event ChangedDelegate ShownChanged = delegate { };

    /// <summary>Takes what was saved, without an event.</summary>
    public void Load(int held)
    {
        Held = held;
        Stash = 0;
    }

    /// <summary>From now on, shows the whole stash whenever a scene begins: the last scene's icons no longer bring it.</summary>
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

    /// <summary>Adds to what is held, but not yet to what is shown: an animation will bring it.</summary>
    public void AddToStash(int amount)
    {
        int added = Take(amount);
        Stash += added;
        Raise(HeldChanged, Held, added);
    }

    /// <summary>Stops showing an amount, so that an animation can bring it again.</summary>
    public void Hide(int amount)
    {
        Stash += amount;
        Raise(ShownChanged, Shown, -amount);
    }

    /// <summary>Shows this part of the stash, because the icon that carried it has landed.</summary>
    public void Reveal(int amount)
    {
        if (amount < 1)
            return;
        // Icons also fly for what didn't fit.
        if (Stash < amount && !IsFull)
            Log.Warning($"{revealer}: not enough {name} in stash, requested {amount}, in stash {Stash}");
        int revealed = Math.Min(Stash, amount);
        Stash -= revealed;
        Raise(ShownChanged, Shown, revealed);
    }

    /// <exception cref="InvalidOperationException">there isn't as much; nothing changed</exception>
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

    // A bar that fails must not cost the player anything.
    static void Raise(ChangedDelegate changed, int current, int delta) => Log.Guard(() => changed(current, delta));
}
