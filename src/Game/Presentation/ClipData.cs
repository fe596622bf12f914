/*
 * Keeps animation names in one place, as text and as the integers that Animator.Hash makes of
 * them. The string constants come first, and some are only beginnings or endings to be joined with
 * other text. The hash fields are computed once, when the class is initialised, partly from those
 * constants and partly from literals used nowhere else here. Names put together at run time go
 * through Hash, which gives the same numbers as the fields because they use it too.
 */
namespace Skelmoor;

/// <summary>The names of animator states and parameters, and their precomputed hashes.</summary>
public static class ClipData
{
    /// <summary>A time just after the start, so that the state counts as playing.</summary>
    public const float StartTime = 0.0001f;

    public const string IsReadyToOpen = "isReadyToOpen";
    /// <summary>
    /// The appear, disappear, fire and throw names up to Throw_Grenade each have a hash field below
    /// that is built from the constant, so changing the text here changes both.
    /// </summary>
    public const string AppearDefault = "Appear_Default";
    public const string AppearMinigun = "Appear_Minigun";
    public const string AppearGrenade = "Appear_Grenade";
    public const string DisappearDefault = "Disappear_Default";
    public const string DisappearMinigun = "Disappear_Minigun";
    public const string DisappearGrenade = "Disappear_Grenade";
    public const string FireDefault = "Fire_Default";
    public const string FireManual = "Fire_Manual";
    public const string FireMinigun = "Fire_Minigun";
    public const string ThrowGrenade = "Throw_Grenade";
    /// <summary>
    /// From here to PrefixStart there are no hash fields; code that needs a number for one of these
    /// must call Hash with the complete name.
    /// </summary>
    public const string Burning2 = "burning2";
    /// <summary>
    /// Ends with an underscore, as does the next one: the text is incomplete until something is
    /// appended.
    /// </summary>
    public const string CaseDrop = "CaseDrop_";
    public const string CaseOpen = "CaseOpen_";
    public const string CrowFly = "Crow_fly";
    public const string CrowIdle = "Crow_idle";
    public const string DriverIdleAnimation = "h_busdriver_idle";
    public const string DriverMoveAnimation = "h_busdriver_move";
    public const string DriverSpitAnimation = "h_busdriver_spit";
    public const string Items = "items";
    public const string TouchCycle = "Touch_Cycle";
    /// <summary>
    /// An ending for a longer name, unrelated to HashMove, which is the hash of the whole name
    /// "Move".
    /// </summary>
    public const string MoveSuffix = "_move";
    public const string PickupSuffix = "_pickup";
    public const string PrefixBubbles = "bubbles_";
    public const string PrefixLeaf = "Leaf_";
    public const string PrefixStart = "start_";
    public const string StringFx = "Fx";
    public const string StringMelee = "Melee";

    /// <summary>
    /// These are static readonly rather than const because their values come from a method call.
    /// They therefore can't be case labels in a switch; compare them with == instead.
    /// </summary>
    public static readonly int HashAction = Hash("Action");
    public static readonly int HashAim = Hash("Aim");
    public static readonly int HashAppearDefault = Hash(AppearDefault);
    public static readonly int HashAppearMinigun = Hash(AppearMinigun);
    public static readonly int HashAppearGrenade = Hash(AppearGrenade);
    public static readonly int HashCheer = Hash("Cheer");
    public static readonly int HashCraftMachine = Hash("CraftMachine");
    public static readonly int HashDeath = Hash("Death");
    public static readonly int HashDeath2 = Hash("Death2");
    public static readonly int HashDisappearDefault = Hash(DisappearDefault);
    public static readonly int HashDisappearMinigun = Hash(DisappearMinigun);
    public static readonly int HashDisappearGrenade = Hash(DisappearGrenade);
    public static readonly int HashDischarge = Hash("Discharge");
    public static readonly int HashEmpty = Hash("Empty");
    public static readonly int HashExplosion = Hash("Explosion");
    public static readonly int HashFear = Hash("Fear");
    /// <summary>
    /// The hash of plain "Fire". HashFireDefault belongs to "Fire_Default", a different name, so
    /// the two aren't interchangeable.
    /// </summary>
    public static readonly int HashFire = Hash("Fire");
    public static readonly int HashFireDefault = Hash(FireDefault);
    public static readonly int HashFireManual = Hash(FireManual);
    public static readonly int HashFireMinigun = Hash(FireMinigun);
    public static readonly int HashFireNear = Hash("FireNear");
    public static readonly int HashThrowGrenade = Hash(ThrowGrenade);
    public static readonly int HashFx = Hash(StringFx);
    public static readonly int HashGoToStart = Hash("GoToStart");
    public static readonly int HashHand = Hash("Hand");
    /// <summary>
    /// Numbered variants are separate names with separate hashes. Don't get Idle2 by adding 1 to
    /// this value; hash the name instead.
    /// </summary>
    public static readonly int HashIdle = Hash("Idle");
    public static readonly int HashIdle2 = Hash("Idle2");
    public static readonly int HashIdle3 = Hash("Idle3");
    public static readonly int HashIdleCharging = Hash("IdleCharging");
    public static readonly int HashMegahit = Hash("Megahit");
    public static readonly int HashMelee = Hash(StringMelee);
    /// <summary>
    /// C# turns the number into text when joining, so this hashes "Melee2". A change to StringMelee
    /// changes both this and HashMelee.
    /// </summary>
    public static readonly int HashMelee2 = Hash(StringMelee + 2);
    public static readonly int HashMeleeCritical = Hash("MeleeCritical");
    public static readonly int HashMeleeLoop = Hash("MeleeLoop");
    /// <summary>
    /// Distinct from HashMeleeLoop: the hash covers the full name, so a shared beginning doesn't
    /// make two entries match.
    /// </summary>
    public static readonly int HashMeleeLoopStart = Hash("MeleeLoopStart");
    public static readonly int HashMeleeSpecial = Hash("MeleeSpecial");
    public static readonly int HashMove = Hash("Move");
    public static readonly int HashMove2 = Hash("Move2");

    /// <summary>The parameter for the walking speed, in units per second.</summary>
    public static readonly int HashMovePPS = Hash("MovePPS");
    public static readonly int HashRage = Hash("Rage");
    public static readonly int HashReload = Hash("Reload");
    public static readonly int HashReload2 = Hash("Reload2");
    public static readonly int HashRun = Hash("Run");
    public static readonly int HashSpawn = Hash("Spawn");
    public static readonly int HashSuicide = Hash("Suicide");
    public static readonly int HashSuper = Hash("Super");
    public static readonly int HashSpecial = Hash("Special");
    public static readonly int HashSpecialIdle = Hash("SpecialIdle");
    public static readonly int HashSpecialStart = Hash("SpecialStart");
    public static readonly int HashTargetSelected = Hash("TargetSelected");
    public static readonly int HashTargetAreaUnit = Hash("TargetAreaUnit");
    public static readonly int HashSafeOpen = Hash("SafeOpen");
    public static readonly int HashSafeClose = Hash("SafeClose");

    /// <summary>
    /// Use this for names built at run time, such as a prefix with a number, and keep the result if
    /// it is needed every frame.
    /// </summary>
    public static int Hash(string name) => Animator.Hash(name);
}
