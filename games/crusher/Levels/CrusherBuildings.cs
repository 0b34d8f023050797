namespace Content.Games;

/// <summary>What there is to saw down, painted block by block: a letter is a colour, a dot is air.</summary>
internal static class CrusherBuildings
{
    public static readonly Dictionary<char, int> Colors = new()
    {
        ['r'] = 0xE0402F, ['o'] = 0xF78F26, ['y'] = 0xFCE24F, ['g'] = 0x2CC295, ['s'] = 0x6FD8FF, ['b'] = 0x2F86F0,
        ['v'] = 0xA967E0, ['p'] = 0xFFAFC0, ['w'] = 0xFFF6E5, ['n'] = 0xD99A55, ['k'] = 0x4A4168,
    };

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
}
