namespace Skelmoor;

/// <summary>The sign over somebody's head that tells how he feels.</summary>
public static class FearAndRageAnimation
{
    public enum AnimationType { None, Fear, Rage, Elite, ZombieSpecial }
}
