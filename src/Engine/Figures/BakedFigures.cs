namespace Skelmoor.Engine;

/// <summary>
/// All cut-out figures and their clips, as combined by the baker from the drawings. Lengths are in units, with y pointing up; angles are
/// in degrees, counter-clockwise.
/// </summary>
public sealed record BakedFigures(BakedFigure[] Figures, BakedClip[] Clips);

/// <param name="Name">type, followed by "#" and a number for a skin</param>
/// <param name="Scale">size in the game relative to the drawing</param>
/// <param name="Elevation">height above the road at which an effect happens</param>
/// <param name="LegScale">leg length relative to the rig's; positions in clips are multiplied by it</param>
/// <param name="Radius">radius of the body on the road</param>
/// <param name="BarHeight">height of the health bar above the ground</param>
/// <param name="HeadX">middle of the head, when the figure faces right; 0 without one</param>
/// <param name="CorpseX">middle of the fallen body, when the figure faces right</param>
/// <param name="IsClippedAtGround">whether everything below the ground is hidden, as for a gunner in a hatch</param>
/// <param name="HasShadow">whether it has legs, and so a shadow</param>
/// <param name="Rest">like <see cref="BakedBone.Rest"/>, for the figure as a whole</param>
/// <param name="Rim">colour of the light outline around a figure that is hard to see against the road; empty for most</param>
public sealed record BakedFigure(
    string Name, float Scale, float Elevation, float LegScale, float Radius, float BarHeight, float HeadX, float CorpseX,
    bool IsClippedAtGround, bool HasShadow, BakedBone[] Bones, BakedLimb[] Legs, BakedLimb? Grip, Dictionary<string, BakedState> States,
    Dictionary<string, float>? Rest = null, string Rim = "");

/// <summary>One part of a figure; parts are drawn in the order of the list.</summary>
/// <param name="Parent">index of the parent, <see cref="Root"/> or <see cref="Road"/></param>
/// <param name="IgnoresParentAngle">whether the part ignores its parent's angle</param>
/// <param name="IsRequired">whether the part is always present; only such parts cast the shadow</param>
/// <param name="PivotX">the joint, as drawn</param>
/// <param name="End">palm of a forearm, second grip of a weapon, as drawn</param>
/// <param name="Rest">default values of channels that a clip doesn't set, by name ("a", "r" ...)</param>
public sealed record BakedBone(
    string Id, int Parent, bool IgnoresParentAngle, bool IsRequired,
    float PivotX, float PivotY, float[]? End, Dictionary<string, float>? Rest)
{
    /// <summary>The parent of parts that move with the whole figure.</summary>
    public const int Root = -1;

    /// <summary>The parent of parts that stay on the road while the figure hops.</summary>
    public const int Road = -2;
}

/// <summary>The bones of a limb that reaches for a point: upper piece, lower piece and, for a leg, the foot.</summary>
/// <param name="BendDirection">the direction in which the joint bends: 1 is counter-clockwise, -1 clockwise</param>
public sealed record BakedLimb(int[] BoneIndices, int BendDirection);

/// <summary>The clip that plays a state, and its duration for this figure.</summary>
public sealed record BakedState(int ClipIndex, float Seconds);

/// <param name="Stride">units that the body travels per play, for the rig's leg length; 0 if it stands</param>
/// <param name="LoopStart">share of the clip at which the repeats start; null if it doesn't repeat or repeats as a whole</param>
/// <param name="Events">sorted by time, from 0 to 1</param>
/// <param name="Tracks">by bone and channel, such as "torso.r": channels x y r sx sy a grip; the figure as a whole is "root"</param>
public sealed record BakedClip(
    string Name, bool Loop, float Stride, float? LoopStart, bool IsClippedAtGround, BakedEvent[] Events,
    Dictionary<string, BakedKey[]> Tracks);

/// <param name="IsEndOfMovement">whether the picture stays the same from here on; otherwise the event is a blow, a shot or a drop</param>
public sealed record BakedEvent(float Time, bool IsEndOfMovement);

/// <param name="Ease">easing towards the next key</param>
public sealed record BakedKey(float Time, float Value, KeyEase Ease);

public enum KeyEase { Smooth, Linear, In, Out, Hold }
