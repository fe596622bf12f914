namespace Skelmoor;

/// <summary>Finds somebody's enemies: whom he can reach, whom he sees, whom he would rather have. It also knows where he looks.</summary>
public sealed class UnitTargeter
{
    public const float HorizontalMeleeZone = 28, VerticalMeleeZone = 0;

    int moveDirectionX;

    /// <summary>After each assignment, even of the same.</summary>
    public event Action MoveDirectionSetEvent = delegate { };

    /// <summary>1 towards the barricade, -1 towards the bus.</summary>
    public int MoveDirectionX
    {
        get => moveDirectionX;
        set
        {
            moveDirectionX = value;
            MoveDirectionSetEvent();
        }
    }

    /// <summary>Where he walks when nothing keeps him.</summary>
    public int FreeMoveDirectionX { get; set; }
    public bool IsAttackingMeleeTarget { get; set; }

    /// <summary>He turns to anybody, wherever he is.</summary>
    public bool FindsTargetsEverywhere { get; set; }
}
