namespace Content.DuelGame;

internal static class DuelTables
{
    /// <summary>What the hands of a player hold: 1 a gun, 2 a fast one, 3 a heavy one, 4 a bat.</summary>
    public const string Levels = """
        Which bouts a level has, what one holds in them, and how fast and how often the others shoot.
        levelIndex,fragmentIndex,weaponID,shootSpeed,shootTime
        1,1+2,1,70,420
        2,3+4,1,80,400
        3,5+6,1,90,420
        4,7+8,1,100,360
        5,9+10,4,34,230
        6,11+12,2,100,420
        7,13+14,1,100,360
        8,15+16,1,100,380
        9,17+18,1,100,340
        10,19+20+21,3,100,400
        """;

    public const string Texts = """
        What the duel says.
        key,zh,en
        Tutorial,点击你的对手,Tap on your opponent
        Win,干得漂亮！,Well shot!
        Fail,落水了！,Splash!
        """;
}
