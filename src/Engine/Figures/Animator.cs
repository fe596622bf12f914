namespace Skelmoor.Engine;

/// <summary>On which clock an animator moves: with the frame, with the fixed step (all that decides a fight), or by hand.</summary>
public enum Updating { Frame, FixedStep, ByHand }

/// <summary>Plays the states of a figure.</summary>
public sealed class Animator : Component
{
    internal static void StepAll(Updating updating) { }
}
