namespace Skelmoor;

/// <summary>What the player picks up on the road flies in a curve to where it is counted.</summary>
public sealed class FlyingFinds : Component
{
    const float Seconds = 0.7f, SecondsApart = 0.08f;

    /// <summary>More coins than these look like no more.</summary>
    const int MostPieces = 3;

    readonly BattleEffects effects = GameController.Instance.BattleEffects;
    readonly Dictionary<BattleLoot.InBattleItemType, (Rect Icon, Action Landed)> goals = [];

    public required Camera BattleCamera { get; init; }

    /// <param name="icon">the sign of the bar that counts them</param>
    /// <param name="landed">with the last piece</param>
    public void SetGoal(BattleLoot.InBattleItemType type, Rect icon, Action landed) => goals[type] = (icon, landed);

    protected override void OnCreate() => effects.Earned += Fly;

    protected override void OnDestroy() => effects.Earned -= Fly;

    void Fly(Vector3 from, BattleLoot.InBattleItemType type, int count)
    {
        if (!goals.TryGetValue(type, out var goal))
            return;
        int pieces = Math.Min(count, MostPieces);
        for (int i = 0; i < pieces; i++)
            Fly(from, type, i * SecondsApart, goal.Icon, i == pieces - 1 ? goal.Landed : delegate { });
    }

    void Fly(Vector3 from, BattleLoot.InBattleItemType type, float delay, Rect goal, Action landed)
    {
        var piece = Object.AddIcon("icons/award_" + type.ToString().ToLowerInvariant(), TextAnchor.MiddleCenter, 0, 0).Object;
        var start = Object.Canvas!.Camera!.ToWorld(BattleCamera.ToScreen(new Vector2(from.X, from.Y + ApplySpriteOffsetY.Get(from.Z))));
        piece.WorldPosition = new Vector3(start, piece.WorldDepth);
        IconFlight.Fly(piece, goal, Seconds, delay, landed);
    }
}
