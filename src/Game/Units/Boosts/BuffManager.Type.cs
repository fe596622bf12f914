/*
 * Numbers the buffs from 0, with Count last as the exclusive bound for random picks and validity
 * checks.
 */
namespace Skelmoor;

public sealed partial class BuffManager
{
    public enum Type { None = -1, EnhancedTeam, ImprovedGenerator, EnergyDrink, Count }
}
