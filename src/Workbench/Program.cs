using System.Globalization;
using Skelmoor.Services;
using Skelmoor.Workbench;

// numbers have the same format on every machine
CultureInfo.DefaultThreadCurrentCulture = CultureInfo.InvariantCulture;
// a separate folder, so that the tools neither use nor change this machine's saved games
DataFolder.Path = DataFolder.GetDefaultPath("skelmoor-workbench");

var commands = new (string Usage, string Does, Func<string[], int?> Run)[]
{
    ("check", "bakes all content anew and names every fault", Check.Run),
    ("check LANGUAGE", "checks one language: its texts against the English ones, and whether they fit on every screen", Check.Run),
    ("translated [KEY ...]", "says that the translations of these texts, or of all, still hold although the English ones have changed",
        Translated.Run),
    ("campaign [--seed N]", "plays all missions in their order, and says whether the wallet carries a player through them", Campaign.Run),
    ("journey [--days N] [--seed N] [--window]",
        "a scripted player goes from the first start to the end of the campaign, through the real screens", Journey.Run),
    ("map SET [SEED]", "draws a new map for a set into content/sets, to be touched up by hand", Map.Run),
    ("fields [BEGINNING]", "lists what the configuration can say, with kind, range and default", Fields.Run),
    ("shot PAGE FILE.png [WIDTHxHEIGHT [SECONDS]] [--language XX]", "takes a picture of a page of the gallery, after so long", Screenshot.Run),
    ("shot BEGINNING* FOLDER [WIDTHxHEIGHT [SECONDS]] [--language XX]", "takes pictures of all pages whose names begin so", Screenshot.Run),
    ("shot", "lists the pages", Screenshot.Run),
    ("strip PAGE FILE.png FROM TO STEP [WIDTHxHEIGHT]",
        "puts frames of a page side by side, to judge how it moves; the times are seconds", Strip.Run),
    ("crowd MISSION FOLDER [FIGHTS]", "takes a picture of each fight where most foes meet, on the gallery's page of that name", Crowds.Run),
    ("fight MISSION [--seeds N] [--level L] [--deck A,B] [--policy P]", "fights a mission many times as each kind of player", Fights.Run),
    ("balance [NUMBER ...] [--seed N]", "fights all missions, or those of sets or missions with these numbers, and says \"off\" behind each figure that misses its target", Balance.Run),
    ("balance danger [NUMBER ...]", "writes into the missions how dangerous they are, by how often ordinary hands win there", Balance.Run),
    ("balance fit [NUMBER ...]",
        "looks for levels and barricades with which each mission is as hard as its place in the set wants, and writes them", Balance.Run),
    ("decks [find]", "fights the top decks again from their seeds; with \"find\" it replaces those that no longer win", Decks.Run),
    ("weigh [CARD ...]",
        "says what each card adds to a good deck and to random ones, and \"off\" where that is too little or too much", Weigh.Run),
    ("weigh powers [PERSON ...]",
        "says what the roof gun and each bought power help to win, and \"off\" where that isn't worth the price", Weigh.Run),
    ("event [MODE] [--stars N] [--seeds N] [--policy P]",
        "fights the weekly events many times with what a player has who has so many stars", EventTrials.Run),
    ("damage [LEVEL]", "measures what each person deals in a second, into DPS.txt as the developer menu does", Damage.Run),
    ("strength [told]", "fits what foretells the arena's fights to real ones, into content/services; with \"told\" holds what players read against fights", StrengthFit.Run),
    ("arena [find]",
        "looks for the people who beat most rivals of the highest league; with \"find\" for those whom the rivals bring", ArenaDecks.Run),
    ("endure arena", "a weak, a middling and a strong player play twelve seasons of the league, each as a daily, a rare and a weekly visitor", Endure.Run),
    ("endure events [DAYS]", "the planned player spends the tickets of every event for 56 days; looks for boxes and prizes out of reach or paid twice", Endure.Run),
    ("endure save [files|fights]",
        "kills the game 300 times while it saves, and between a fight and the map; spoils its disk and all files; looks for losses", Endure.Run),
    ("endure clock",
        "starts with the date a year, a day and an hour wrong; looks for what stays closed, and for what pays twice", Endure.Run),
    ("endure cloud [ROUNDS]",
        "two machines of one player play, sync, lose the cloud and are killed; looks for losses and hangs", Endure.Run),
    ("endure answers [SEED]",
        "changes what all services answer at random, and opens all that shows it; looks for errors and starts that fail", Endure.Run),
    ("endure fight [LAPS]", "lets anybody fight every mission, twice, and looks for errors and differences", Endure.Run),
    ("endure player [SEED]", "taps, drags and presses Escape at random for an hour, and looks for errors and locked screens", Endure.Run),
    ("endure watched [SEED [PART]]",
        "fights every mission, event and the arena with all that shows, and piles up windows; looks for errors and remains", Endure.Run),
    ("endure rush [SEED [PART]]",
        "presses each button twice, at once or as a hand double-clicks, and any two; looks for errors, locks and double pay", Endure.Run),
    ("record fight MISSION FILE.wav",
        "writes what a player hears into a file, music and effects also apart, and says \"off\" where it misses its mark", Record.Run),
    ("record sets FOLDER", "the same for a fight that is won in every county, and names those that sound alike", Record.Run),
    ("record journey FILE.wav [SECONDS]", "the same from the first start on", Record.Run),
    ("bench [NAME]", "measures what the engine costs, each figure beside its bar", Bench.Run),
};

string wanted = args.FirstOrDefault("");
var command = commands.FirstOrDefault(it => it.Usage.Split(' ')[0] == wanted);
try
{
    if (command.Run?.Invoke(args[1..]) is { } code)
        return code;
}
catch (Exception error) when (error.GetBaseException() is ContentException fault)
{
    Console.WriteLine(fault.Message);
    return 1;
}

foreach (var (usage, does, _) in commands)
    Console.WriteLine($"  ./workbench {usage,-46}  {does}");
return wanted == "" ? 0 : 2;
