using System.Globalization;
using Skelmoor.Services;
using Skelmoor.Workbench;

// numbers have the same format on every machine
CultureInfo.DefaultThreadCurrentCulture = CultureInfo.InvariantCulture;
// a separate folder, so that the tools neither use nor change this machine's saved games
DataFolder.Path = DataFolder.GetDefaultPath("skelmoor-workbench");

var commands = new (string Usage, string Description, Func<string[], int?> Run)[]
{
    ("check", "bakes all content and lists every error", Check.Run),
    ("check LANGUAGE", "compares the texts of one language with the English ones, and checks whether they fit on every screen", Check.Run),
    ("translated [KEY ...]", "marks the translations of these texts, or of all, as up to date although the English texts have changed",
        Translated.Run),
    ("campaign [--seed N]", "plays all missions in order, and checks that a player earns enough on the way", Campaign.Run),
    ("journey [--days N] [--seed N] [--frames SECONDS] [--window]",
        "a scripted player clicks through the real screens, from the first start to the end of the campaign; "
        + "with --frames on a slow machine, whose frames take this long", Journey.Run),
    ("map SET [SEED]", "generates a new map for a set in content/sets, to be edited by hand", Map.Run),
    ("fields [PREFIX]", "lists the fields of the configuration, with type, range and default", Fields.Run),
    ("shot PAGE FILE.png [WIDTHxHEIGHT [SECONDS]] [--language XX]",
        "takes a screenshot of a gallery page, after this many seconds", Screenshot.Run),
    ("shot PREFIX* FOLDER [WIDTHxHEIGHT [SECONDS]] [--language XX]",
        "takes screenshots of all gallery pages whose names begin with this", Screenshot.Run),
    ("shot", "lists the gallery's pages", Screenshot.Run),
    ("strip PAGE FILE.png FROM TO STEP [WIDTHxHEIGHT]",
        "puts frames of a gallery page side by side, to judge its animation; times are in seconds", Strip.Run),
    ("crowd MISSION FOLDER [FIGHTS]",
        "takes a screenshot of each fight at its most crowded; the gallery must have a page crowd:MISSION", Crowds.Run),
    ("fight MISSION [--seeds N] [--level L] [--deck A,B] [--policy P]",
        "simulates a mission many times with each kind of player", Fights.Run),
    ("balance [NUMBER ...] [--seed N]",
        "simulates all missions, or these sets and missions, and prints \"off\" behind each value that misses its target", Balance.Run),
    ("balance danger [NUMBER ...]", "writes the danger of each mission into its row, based on the ordinary player's win rate", Balance.Run),
    ("balance fit [NUMBER ...]",
        "adjusts levels and barricades until each mission is as hard as its place in the set requires, and writes them", Balance.Run),
    ("decks [find]", "fights the top decks again from their seeds; \"find\" replaces those that no longer win", Decks.Run),
    ("weigh [CARD ...]",
        "measures what each card adds to a good deck and to random ones; prints \"off\" if that is too little or too much", Weigh.Run),
    ("weigh powers [PERSON ...]",
        "measures how much the roof gun and each bought power help to win; prints \"off\" if that is too little or too much", Weigh.Run),
    ("event [MODE] [--stars N] [--seeds N] [--policy P]",
        "simulates the weekly events many times, with what a player with this many stars owns", EventTrials.Run),
    ("damage [LEVEL]", "measures each person's damage per second, and writes it to DPS.txt as the developer menu does", Damage.Run),
    ("strength [told]",
        "fits the values that predict arena fights, and writes them to content/services; "
        + "\"told\" compares what players are told with real fights", StrengthFit.Run),
    ("arena [find]",
        "finds the team that beats the most rivals of the highest league; \"find\" first finds the teams that these rivals use",
        ArenaDecks.Run),
    ("endure arena",
        "a weak, a middling and a strong player play twelve seasons of the arena, daily, every other day or weekly", Endure.Run),
    ("endure events [DAYS]",
        "a player spends the tickets of every event for 56 days; finds boxes and prizes that are out of reach or paid twice", Endure.Run),
    ("endure save [files]", "kills the game while it saves, fills the disk and damages all files; finds lost progress", Endure.Run),
    ("endure leaving [FIGHT]",
        "enters every kind of fight, and leaves it in every way, also by closing the window or a kill; "
        + "finds what is lost, not paid or paid twice", Endure.Run),
    ("endure clock",
        "starts with a clock that is wrong by a year, a day or an hour; finds what stays closed, and what pays twice", Endure.Run),
    ("endure cloud [ROUNDS]",
        "two machines of one player play, sync with an unreliable cloud, and are closed or killed; "
        + "finds lost progress, unnecessary questions and hangs", Endure.Run),
    ("endure answers [SEED]",
        "corrupts random answers of the services, and opens the screens that show them; finds errors and failed starts", Endure.Run),
    ("endure fight [LAPS]", "simulates every mission with random decks, each fight twice; finds errors and differences", Endure.Run),
    ("endure player [SEED]", "taps, drags and presses Escape at random for an hour; finds errors and locked screens", Endure.Run),
    ("endure watched [SEED [PART]]",
        "fights every mission, event and the arena with all screens and effects, then opens windows over each other; "
        + "finds errors and leaks", Endure.Run),
    ("endure rush [SEED [PART]]",
        "presses every button of every screen twice, and random pairs, within a few frames, and plays fights while clicks go on; "
        + "finds errors, locks, clicks that count twice, and what they close unread", Endure.Run),
    ("record fight MISSION FILE.wav",
        "records what a player hears, with music, effects and ambience also in separate files; "
        + "prints \"off\" behind values that miss their target", Record.Run),
    ("record sets FOLDER", "records a won fight in every set, and reports sets that sound alike", Record.Run),
    ("record journey FILE.wav [SECONDS]", "records the first start and the first fights", Record.Run),
    ("flashes [PART [FOLDER]]",
        "watches the gallery's pages and all fights, or those with this part in their names; prints \"off\" behind those that flash so "
        + "often that it can cause seizures, and saves pictures of the flashes", Flashes.Run),
    ("bench [NAME]", "measures the engine's performance, and prints each value with its limit", Bench.Run),
};

string name = args.FirstOrDefault("");
var matches = commands.Where(it => it.Usage.Split(' ')[0] == name).ToArray();
try
{
    if (matches.FirstOrDefault().Run?.Invoke(args[1..]) is { } code)
        return code;
}
catch (Exception error) when (error.GetBaseException() is ToolException fault)
{
    Console.WriteLine(fault.Message);
    return 1;
}

// the arguments of a known command were wrong, so only its usage is of interest
foreach (var (usage, description, _) in matches.Length > 0 ? matches : commands)
    Console.WriteLine($"  ./workbench {usage,-46}  {description}");
return name == "" ? 0 : 2;
