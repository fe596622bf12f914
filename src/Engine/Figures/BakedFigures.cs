namespace Skelmoor.Engine;

/// <summary>
/// Every cut-out figure and the clips that move them, as the baker joined them from the drawings.
/// All lengths are in units, y upwards; all angles in degrees, counter-clockwise.
/// </summary>
public sealed record BakedFigures(BakedFigure[] Figures, BakedClip[] Clips);

/// <param name="Name">type, with "#" and a number behind it for a skin</param>
/// <param name="Scale">size in the game against the drawing</param>
/// <param name="Lift">height over the road at which an effect happens</param>
/// <param name="Leg">leg length against that of the rig: places in clips are multiplied by it</param>
/// <param name="Radius">radius of the body on the road</param>
/// <param name="BarHeight">where the health bar hangs over the ground</param>
/// <param name="HeadX">middle of the head, when the figure looks right; 0 without one</param>
/// <param name="CorpseX">middle of the fallen body, when the figure looks right</param>
/// <param name="Cut">nothing below the ground shows, as for a gunner in a hatch</param>
/// <param name="HasShadow">whether it has legs, and so a shadow</param>
/// <param name="Rest">as <see cref="BakedBone.Rest"/>, for the figure as a whole</param>
/// <param name="Rim">colour of the light edge around a figure that would be lost against the road; empty for most</param>
public sealed record BakedFigure(
    string Name, float Scale, float Lift, float Leg, float Radius, float BarHeight, float HeadX, float CorpseX, bool Cut, bool HasShadow,
    BakedBone[] Bones, BakedLimb[] Legs, BakedLimb? Grip, Dictionary<string, BakedState> States,
    Dictionary<string, float>? Rest = null, string Rim = "");

/// <summary>One part of a figure; parts are drawn in the order of the list.</summary>
/// <param name="Parent">index of the parent; -1 is the figure's root, -2 the road, which doesn't move with the root</param>
/// <param name="Level">takes only its own angle, not its parent's</param>
/// <param name="IsCore">an always present part of the body: only these cast the shadow</param>
/// <param name="PivotX">the joint, as drawn</param>
/// <param name="End">palm of a forearm, second grip of a weapon, as drawn</param>
/// <param name="Rest">values of channels where no clip sets them, by name ("a", "r" ...)</param>
public sealed record BakedBone(
    string Id, int Parent, bool Level, bool IsCore, float PivotX, float PivotY, float[]? End, Dictionary<string, float>? Rest);

/// <summary>Upper piece, lower piece and, for a leg, the foot: the limb reaches for a point.</summary>
/// <param name="Bend">1 or -1: the side to which the joint bends, counter-clockwise positive</param>
public sealed record BakedLimb(int[] Bones, int Bend);

/// <summary>The clip that plays a state, and the seconds that it takes for this figure.</summary>
public sealed record BakedState(int Clip, float Seconds);

/// <param name="Stride">units that the body travels in one play, for a leg of the rig's length; 0 if it stands</param>
/// <param name="Again">share of the clip from which it repeats after the first play; null if it ends or loops whole</param>
/// <param name="Events">moments from 0 to 1, in order</param>
/// <param name="Tracks">by bone and channel, such as "torso.r": channels x y r sx sy a grip; the figure as a whole is "root"</param>
public sealed record BakedClip(
    string Name, bool Loop, float Stride, float? Again, bool Cut, BakedEvent[] Events, Dictionary<string, BakedKey[]> Tracks);

/// <param name="IsFreeze">the picture is final from here on; otherwise a blow, a shot, a drop</param>
public sealed record BakedEvent(float At, bool IsFreeze);

/// <param name="Ease">shapes the way to the next key</param>
public sealed record BakedKey(float At, float Value, KeyEase Ease);

public enum KeyEase { Smooth, Line, In, Out, Hold }
