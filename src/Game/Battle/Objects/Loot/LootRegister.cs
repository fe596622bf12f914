namespace Skelmoor;

/// <summary>What lies on the road to be picked up.</summary>
public sealed class LootRegister;
