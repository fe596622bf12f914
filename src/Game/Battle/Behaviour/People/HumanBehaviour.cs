namespace Skelmoor;

/// <summary>Somebody living who fights with his hands.</summary>
public class HumanBehaviour : CommonHumanBehaviour;
