namespace Skelmoor;

/// <summary>Carries what the player has earned from the bus to the bars that count it. Each piece that lands shows its share.</summary>
sealed class EarningsFlight : Component
{
    const float Seconds = 0.75f, SecondsApart = 0.09f, SecondsUntilFirst = 0.6f;

    /// <summary>More coins than these look like no more.</summary>
    const int MostPieces = 6;

    /// <summary>Where the pieces rise from: the door of the bus, from the middle of the picture.</summary>
    static readonly Vector2 door = new(40, -60);

    float delay = SecondsUntilFirst;

    /// <param name="amount">none flies if there is nothing to show</param>
    /// <param name="reveal">takes a share out of the stash</param>
    public void Carry(int amount, string icon, Image goal, Action<int> reveal)
    {
        int pieces = Math.Min(amount, MostPieces);
        for (int i = 0; i < pieces; i++)
        {
            int share = amount * (i + 1) / pieces - amount * i / pieces;
            Fly(icon, goal.Object, () => reveal(share));
            delay += SecondsApart;
        }
    }

    void Fly(string icon, SceneObject goal, Action landed)
    {
        var piece = Object.AddIcon(icon, TextAnchor.MiddleCenter, door.X, door.Y, 1.3f).Object;
        IconFlight.Fly(piece, goal.Rect!, Seconds, delay, () =>
        {
            SoundManager.TryPlayOn<SoundsCommon>(static it => it.RewardGained());
            landed();
        }, rises: true);
    }
}
