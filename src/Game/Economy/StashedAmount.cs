namespace Skelmoor;

/// <summary>
/// An amount that is displayed later than it is owned: the stash contains what flying icons still carry, and each icon that lands shows
/// its share. Used for coins, XP, fuel and the safe. Game rules use <see cref="Actual"/>, bars use <see cref="Visual"/>.
/// </summary>
/// <param name="name">for the log</param>
/// <param name="revealMethod">the name of the method that reveals the stash, for the log</param>
/// <param name="max">the maximum; any excess is lost</param>
public sealed class StashedAmount(string name, string revealMethod, Func<int> max)
{
    /// <param name="current">the new amount</param>
    public delegate void ChangedDelegate(int current, int delta);

    public int Actual { get; private set; }
    public int Stash { get; private set; }

    /// <summary>The amount on bars. Negative if the player spends faster than the icons land.</summary>
    public int Visual => Actual - Stash;

    public bool IsFull => Actual >= max();

    /// <summary>
    /// Whether gains raise <see cref="VisualChanged"/> before <see cref="ActualChanged"/>. Only fuel does: its bar shows the gain before
    /// quests and screens react to it.
    /// </summary>
    public bool RaisesVisualFirst { get; init; }

    public event ChangedDelegate ActualChanged = delegate { };
    public event ChangedDelegate VisualChanged = delegate { };

    /// <summary>Sets the saved amount without raising an event.</summary>
    public void Load(int actual)
    {
        Actual = actual;
        Stash = 0;
    }

    /// <summary>Shows the whole stash whenever a scene starts, because the icons of the last scene are gone.</summary>
    public void RevealOnSceneChange() => Game.Instance.SceneControllerChanged += _ => Reveal(Stash);

    public void Add(int amount)
    {
        if (amount == 0)
            return;

        int addedAmount = AddCapped(amount);
        if (RaisesVisualFirst)
            Raise(VisualChanged, Visual, addedAmount);

        Raise(ActualChanged, Actual, addedAmount);
        if (!RaisesVisualFirst)
            Raise(VisualChanged, Visual, addedAmount);
    }

    /// <summary>Adds to <see cref="Actual"/>, but not yet to <see cref="Visual"/>, which an animation will update.</summary>
    public void AddToStash(int amount)
    {
        int addedAmount = AddCapped(amount);
        Stash += addedAmount;
        Raise(ActualChanged, Actual, addedAmount);
    }

    /// <summary>Hides an amount, so that an animation can show it again.</summary>
    public void Hide(int amount)
    {
        Stash += amount;
        Raise(VisualChanged, Visual, -amount);
    }

    /// <summary>Shows a part of the stash, because its icon has landed.</summary>
    public void Reveal(int amount)
    {
        if (amount < 1)
            return;

        // When the maximum is reached, icons also fly for the excess, which was never in the stash.
        if (Stash < amount && !IsFull)
            Log.Warning($"{revealMethod}: not enough {name} in stash, requested {amount}, in stash {Stash}");

        int revealedAmount = Math.Min(Stash, amount);
        Stash -= revealedAmount;
        Raise(VisualChanged, Visual, revealedAmount);
    }

    /// <exception cref="InvalidOperationException">
    /// the amount is negative or more than <see cref="Actual"/>; nothing has changed
    /// </exception>
    public void Remove(int amount)
    {
        if (amount < 0 || Actual < amount)
            throw new InvalidOperationException($"{name}: can't remove {amount} from {Actual}");
        if (amount == 0)
            return;

        Actual -= amount;

        // An accidental second press must not pay again.
        DoubleClickGuard.IgnoreSecondPress();
        Raise(ActualChanged, Actual, -amount);
        Raise(VisualChanged, Visual, -amount);
    }

    int AddCapped(int amount)
    {
        if (amount < 0)
            throw new InvalidOperationException($"{name}: can't add {amount}");

        int addedAmount = Math.Clamp(max() - Actual, 0, amount);
        Actual += addedAmount;
        return addedAmount;
    }

    // An exception in a bar must not cost the player anything.
    static void Raise(ChangedDelegate changed, int current, int delta) => Log.SafeInvoke(() => changed(current, delta));
}
