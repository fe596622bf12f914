namespace Skelmoor;

/// <summary>
/// All units and items that can be on the road. Configuration, saves and texts use these names, and saves also the numbers, so neither may
/// ever change. Each group has its own range of numbers, with gaps; the Begin and End of a range aren't units. The bus is h_base,
/// and the barricade z_base.
/// </summary>
public enum CreatureType
{
    None = 0,

    // people that the player can own
    HumanPeopleBegin = 0,
    h_naked, h_farmer, h_charlotte, h_builder, h_carlos,
    h_chopper = 8,
    h_base = 10, h_cop, h_welder,
    h_gorvash = 14, h_glenn, h_firefighter, h_flamethrower, h_jailer, h_jailerrifle, h_ballisticShielder, h_soldierCap, h_medic,
    h_judi, h_grenader, h_saw, h_guard, h_sonya, h_berserker, h_mechanic, h_sniper,
    h_hero = 32, h_heavyGuard, h_specops, h_austin, h_swat, h_lightSoldier, h_agent, h_carol, h_queen, h_turbogirl,
    HumanPeopleEnd,

    // battle items
    HumanItemsBegin = 100,
    item_barrel, item_medkit, item_generator, item_red_barrel,
    item_molotov = 106, item_nitrogen, item_grenade, item_turret,
    HumanItemsEnd,

    ZombiesBegin = 200,
    z_naked, z_nakedRun, z_puke, z_cop, z_boomer, z_hunter, z_builder, z_witch, z_skeleton, z_smoker, z_base, z_yellow, z_boss,
    z_soldierfat, z_bulletproof, z_gorvash, z_copsmall, z_megavolt, z_blackSkeleton, z_kamikaze, z_yellowFat, z_shielder, z_demon,
    z_firefighter, z_skeletonMillitary, z_undead, z_necromancer, z_paramedic, z_freehugs, z_dog, z_chinese, z_girl, z_chineseExpl,
    z_monk, z_rotten, z_psy, z_preAlien, z_skeletonSapper, z_putrid, z_sphere, z_offal, z_alienNaked, z_alienNakedRun, z_alienCop,
    z_insect, z_egg, z_preEgg, z_pumpkinNaked, z_pumpkinNakedRun, z_chopper, z_swat, z_builderRun, z_soldier, z_xmasCop,
    z_xmasNaked, z_xmasNakedRun, z_xmasGirl, z_heavyGuard, z_prisoner, z_prisonerLocusts, z_cephalopoda, z_twins, z_crank,
    ZombiesEnd,

    BanditsBegin = 300,
    b_naked, b_farmer, b_builder, b_cap, b_crazy, b_biker,
    BanditsEnd,

    // gunners on a roof
    SpecialHumansBegin = 400,
    h_bill, b_bill,
    SpecialHumansEnd,

    // people that the player can't own
    UncollectibleHumansBegin = 500,
    h_glenn2, h_agent002, h_toadstool, h_glenn1,
    UnCollectibleHumansEnd,
}
