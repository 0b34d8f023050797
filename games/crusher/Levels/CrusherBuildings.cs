/*
 * Holds the eight buildings as text pictures, with the table that turns their letters into
 * colours. CrusherLevels.Paint reads a picture from the top row down and makes one block for each
 * coloured sign and one girder for each steel sign. A sign with neither meaning is passed over
 * without an error, so a mistyped letter leaves a hole. The rows of a picture need equal width,
 * because Paint centres each row by its own length.
 */
namespace Content.CrusherGame;

/// <summary>What there is to saw down, painted block by block: a letter is a colour, a dot is air, # is steel that stays.</summary>
internal static class CrusherBuildings
{
    /// <summary>
    /// Paint tests for this sign before it looks up a colour, and builds a steel frame only if the
    /// picture contains it.
    /// </summary>
    public const char Steel = '#';

    /// <summary>
    /// Keys have to be lower case, because Paint lowers a letter before the lookup: R and r share
    /// 0xE0402F, and the capital only adds glow.
    /// </summary>
    public static readonly Dictionary<char, int> Colors = new()
    {
        ['r'] = 0xE0402F, ['o'] = 0xF78F26, ['y'] = 0xFCE24F, ['g'] = 0x2CC295, ['s'] = 0x6FD8FF, ['b'] = 0x2F86F0,
        ['v'] = 0xA967E0, ['p'] = 0xFFAFC0, ['w'] = 0xFFF6E5, ['n'] = 0xD99A55, ['k'] = 0x4A4168,
    };

    /// <summary>
    /// 13 columns by 14 rows, so at 0.4 a block it is 5.2 wide and 5.6 high.
    /// </summary>
    public const string Cottage = """
        ........kk...
        ........kk...
        ......r.kk...
        .....rrrkk...
        ....rrrrrk...
        ...rrrrrrr...
        ..rrrrrrrrr..
        .rrrrrrrrrrr.
        rrrrrrrrrrrrr
        .wwwwwwwwwww.
        .wsswnnnwssw.
        .wsswnnnwssw.
        .wwwwnnnwwww.
        .ggggnnngggg.
        """;

    public const string Rocket = """
        .....r.....
        ....rrr....
        ....rrr....
        ...wwwww...
        ...wwwww...
        ..wwsssww..
        ..wwsssww..
        ..wwsssww..
        ..wwwwwww..
        ..bbbbbbb..
        ..wwwwwww..
        .rwwwwwwwr.
        rrwwwwwwwrr
        rrrwwwwwrrr
        rr..kkk..rr
        r...yyy...r
        """;

    public const string Castle = """
        ..r.........r..
        ..rr........rr.
        ..k.........k..
        v.v.v.....v.v.v
        vvvvv.....vvvvv
        .vvv.......vvv.
        .vkv.v.v.v.vkv.
        .vkv.vvvvv.vkv.
        .vvvvvvvvvvvvv.
        .vvvpppppppvvv.
        .vvvpyypyypvvv.
        .vkvpyypyypvkv.
        .vkvpppppppvkv.
        .vvvppnnnppvvv.
        .vvvpnnnnnpvvv.
        .vvvpnnnnnpvvv.
        .vvvpnnnnnpvvv.
        """;

    /// <summary>
    /// With an even width of 14 no column lies on the middle line; the nearest two are at -0.2 and
    /// 0.2. Its 18 rows make it the tallest picture, 7.2 high.
    /// </summary>
    public const string Robot = """
        ......rr......
        ......kk......
        ..ssssssssss..
        ..swwwsswwws..
        k.swkwsswkws.k
        kkswwwsswwwskk
        ..ssssssssss..
        ..ssyyyyyyss..
        ..ssssssssss..
        .....kkkk.....
        bbbbbbbbbbbbbb
        bb.bbrryybb.bb
        bb.bbrryybb.bb
        yy.bbbbbbbb.yy
        ...bbbbbbbb...
        ...bbb..bbb...
        ...kkk..kkk...
        ..kkkk..kkkk..
        """;

    public const string Cake = """
        ...y...y...y...
        ...o...o...o...
        ...s...s...s...
        ...s...s...s...
        ..ppppppppppp..
        ..pwpppwpppwp..
        ..wwwwwwwwwww..
        ..nnnnnnnnnnn..
        ..nnnnnnnnnnn..
        ppppppppppppppp
        pwpppwpppwpppwp
        ppwpppwpppwpppp
        wwwwwwwwwwwwwww
        nnnnnnnnnnnnnnn
        rrrrrrrrrrrrrrr
        nnnnnnnnnnnnnnn
        nnnnnnnnnnnnnnn
        """;

    /// <summary>
    /// Both boards and the post go into the steel frame, apart from the toys, which are ordinary
    /// blocks.
    /// </summary>
    public const string Shelf = """
        ...r.......gg..
        ..rrr.....gggg.
        ..www.....gggg.
        ..wkw......nn..
        ..www......nn..
        ###############
        ......#........
        .yy...#...bbb..
        .yyo..#..bbsbb.
        yyyy..#..bbbbb.
        yyyy..#...k.k..
        ###############
        ......#........
        pp....#......vv
        pppp..#..vvvvvv
        pwwp..#..vyvyvv
        pppp..#..vvvvvv
        """;

    /// <summary>
    /// The capitals O, W and Y take the colours of o, w and y and glow.
    /// </summary>
    public const string Lanterns = """
        ###############
        .k.....k.....k.
        .k.....k.....k.
        yyy....k....ggg
        yOy....k....gWg
        yOy...rrr...gWg
        yyy...rYr...ggg
        ......rYr......
        ......rYr......
        ......rrr......
        ...............
        ...............
        ...............
        ..b.........b..
        .bbb..vvv..bbb.
        .bsb.vvvvv.bsb.
        .bbb.vvkvv.bbb.
        """;

    public const string Ship = """
        ....r......r...
        ....k......k...
        .wwwk...wwwk...
        wwwwk..wwwwk...
        wwwwk..wwwwk...
        wwwwk..wwwwk...
        ....k......k...
        ....k......k..n
        nn..k......k.nn
        nnnnnnnnnnnnnnn
        .nnynnnynnnynn.
        .nnnnnnnnnnnnn.
        ..##.......##..
        ..##..y....##..
        ..##.yyy...##..
        ..##.yoy...##..
        ..##.yyy...##..
        """;
}
