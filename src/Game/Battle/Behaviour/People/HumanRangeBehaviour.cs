namespace Skelmoor;

/// <summary>Somebody living who shoots.</summary>
public class HumanRangeBehaviour : CommonHumanBehaviour;
