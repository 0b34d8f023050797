/*
 * Plays single turns of the police chase in tiny hand-made towns and checks where thief, officers,
 * box and grandmother end up. A Town builds a template board, instantiates it on a Stage and lets
 * two frames pass; a test then sends taps, drags and waiting time through the stage and reads the
 * state back from the instance. The officer moves first, then the thief answers within the time
 * that Move waits. The last theory leaves Town aside and lets the "lazy" player of the game page
 * play whole levels.
 */
using Client.Games;
using DuZhuTa;

namespace Tests.Games;

/// <summary>Small towns in a row of places, written as "AB BC": streets from A to B and from B to C.</summary>
[Collection("client")]
public class PoliceTests
{
    private sealed class Town : IDisposable
    {
        private const float Spacing = 140;

        private readonly Stage stage = new();
        /// <summary>
        /// The live copy that Instantiate makes, not the template; Game, Lit and Officer look
        /// things up here, so they work only once the constructor has set it.
        /// </summary>
        private readonly SceneObject root;

        /// <param name="others">Officers; a small "g" or "b" before a place puts the grandmother or the box there.</param>
        public Town(string streets, string exits, char thief, string others)
        {
            var template = new SceneObject("Town", typeof(Canvas), typeof(CanvasRaycaster), typeof(PointManager), typeof(PoliceManager), typeof(MusicManager),
                typeof(GameManager));
            // "AB EF" gives the points A, B, E and F, sorted, so allPoint and with it Lit run in
            // alphabetical order. An exit or a figure on a letter that no street names fails the
            // dictionary lookup.
            var points = streets.Where(char.IsLetter).Distinct().Order().ToDictionary(name => name, name => AddPoint(template, name, exits.Contains(name)));
            foreach (var street in streets.Split(' '))
            {
                // A street runs both ways, and neighbours keep the order of the text: "CB BA CD"
                // gives C the list B, D.
                points[street[0]].connectPointList.Add(points[street[1]]);
                points[street[1]].connectPointList.Add(points[street[0]]);
            }

            template.Get<PointManager>()!.allPoint = [.. points.Values];
            template.Get<PointManager>()!.endPoint = [.. exits.Select(exit => points[exit])];
            template.Get<MusicManager>()!.clips = [.. Enumerable.Repeat(new Sound(), 4)];
            var game = template.Get<GameManager>()!;
            game.theif = AddFigure<AIController>(template, "Thief", points[thief]);
            // The ++i below takes the place along with its small letter, so "EbB" reads as an
            // officer on E and the box on B. Places are capitals and thus don't clash with g and
            // b.
            for (var i = 0; i < others.Length; i++)
                switch (others[i])
                {
                    case 'g':
                        game.grandma = AddFigure<AIController>(template, "Grandmother", points[others[++i]]);
                        break;
                    case 'b':
                        game.box = AddFigure<AIController>(template, "Box", points[others[++i]]);
                        game.hideTheif = Add(template, "Marker", default);
                        game.boxLock = Add(template, "Lock", default);
                        game.hideTheif.SetActive(false);
                        game.boxLock.SetActive(false);
                        break;
                    default:
                        var officer = AddFigure<PlayerController>(template, $"Officer {others[i]}", points[others[i]]);
                        officer.eventTrigger = officer.Object.Add<PointerListeners>();
                        officer._animator = officer.Object.Add<Animator>();
                        template.Get<PoliceManager>()!.polices.Add(officer);
                        break;
                }

            // Game reads root, so the handlers can be added only after this line; they go on
            // before the first frames so that no end is missed.
            root = stage.World.Instantiate(template);
            Game.successCallBack += () => Ends.Add("caught");
            Game.failCallBack += () => Ends.Add("escaped");
            stage.Frames(2);
        }

        public List<string> Ends { get; } = [];

        public GameManager Game => root.Get<GameManager>()!;

        public char Thief => Game.theif.NowPoint.Object.Name[0];

        public string Lit => string.Concat(root.Get<PointManager>()!.allPoint.Where(point => point.Transform[0].Object.IsActive)
            .Select(point => point.Object.Name));

        /// <summary>
        /// Place counts from the middle of the board; the shift gives the point that is pressed. A
        /// lies at (-210, 210) and is pressed at (150, 850).
        /// </summary>
        public Vector2 At(char point) => Place(point) + new Vector2(360, 640);

        /// <summary>
        /// The name keeps the letter on which he started: after a move from C to B he is still
        /// Officer('C').
        /// </summary>
        public PlayerController Officer(char start) => root.Transform.Find($"Officer {start}")!.Object.Get<PlayerController>()!;

        public void Tap(char point)
        {
            stage.Press(At(point).X, At(point).Y);
            stage.Frames(2);
        }

        public void Drag(char from, Vector2 to)
        {
            stage.Drag(At(from), to);
            stage.Frames(2);
        }

        /// <summary>Moves an officer, and lets the thief answer.</summary>
        public void Move(char from, char to)
        {
            // Here the letter is where he stands now, unlike in Officer: a man who went from E to
            // F is moved back with Move('F', 'E').
            Tap(from);
            Tap(to);
            stage.Seconds(0.6f);
        }

        public void Rest() => stage.Seconds(1);

        public void Dispose() => stage.Dispose();

        /// <summary>
        /// Four letters to a row, rows going down; the whole-number division picks the row. H is
        /// number 7, so column 3 and row 1, which gives (210, 70).
        /// </summary>
        private static Vector2 Place(char name) => new(((name - 'A') % 4 - 1.5f) * Spacing, (1.5f - (name - 'A') / 4) * Spacing);

        private static MovePoint AddPoint(SceneObject board, char name, bool isExit)
        {
            var made = Add(board, name.ToString(), Place(name), typeof(TouchArea), typeof(PointerListeners));
            // Must stay the first child, because Lit asks Transform[0] whether the point is lit.
            Add(made, "Light", default).SetActive(false);
            var point = made.Add<MovePoint>();
            point._eventTrigger = made.Get<PointerListeners>()!;
            point.pointType = isExit ? E_PointType.Exit : E_PointType.Normal;
            return point;
        }

        private static T AddFigure<T>(SceneObject board, string name, MovePoint point) where T : BaseController
        {
            // The figure lies exactly on its point and NowPoint names the same one, so a press at
            // that point's spot meets the figure too.
            var figure = Add(board, name, ((Rectangle)point.Transform).AnchoredPosition, typeof(TouchArea)).Add<T>();
            figure.NowPoint = point;
            return figure;
        }

        private static SceneObject Add(SceneObject parent, string name, Vector2 place, params Type[] parts)
        {
            // Rectangle comes first because the cast below needs it. With 100 to a side and 140
            // between places, neighbouring points don't overlap.
            var made = new SceneObject(name, [typeof(Rectangle), .. parts]);
            made.Transform.SetParent(parent.Transform, keepPose: false);
            ((Rectangle)made.Transform).Put(place.X, place.Y, 100, 100);
            return made;
        }
    }

    // E and F are a street of their own, on which an officer can pass his turn.
    [Theory]
    [InlineData("AB EF", "B", 'A', "E", 'B', "escaped")]
    [InlineData("BA BC CD EF", "AD", 'C', "E", 'D', "escaped")]
    [InlineData("CB BA CD DG GH EF", "AH", 'C', "E", 'B', "")]
    [InlineData("AB BC EF", "C", 'B', "CE", 'A', "")]
    public void TheThiefTakesTheShortestWay(string streets, string exits, char thief, string officers, char then, string end)
    {
        using var town = new Town(streets, exits, thief, officers);
        // The last officer named passes the turn by going from E to F. In "CE" the one on C stays
        // and bars the exit, so the thief goes from B to A.
        var free = officers[^1];
        town.Move(free, free == 'E' ? 'F' : 'E');
        // In the second town C lists B before D, yet he takes D: one step against two by way of B
        // to A. In the third, A is two steps off and H three, so he goes to B and nothing has
        // ended yet.
        Assert.Equal(then, town.Thief);
        Assert.Equal(end, string.Concat(town.Ends));
    }

    [Fact]
    public void AThiefWithoutAWayIsCaughtWhereHeStands()
    {
        using var town = new Town("AB BC CD", "D", 'A', "C");
        town.Move('C', 'B');
        Assert.Equal('A', town.Thief);
        Assert.Equal(["caught"], town.Ends);
        // Whoever closed the trap has leapt for joy meanwhile.
        town.Rest();
        // The leap must bring the officer back to the very spot he moved to, or later presses on B
        // would miss him.
        Assert.Equal(town.At('B'), town.Officer('C').Transform.Position.AsVector2());
    }

    [Fact]
    public void ABoxHidesTheThiefForATurnAndThenKeepsHimOut()
    {
        using var town = new Town("AB BC EF", "", 'A', "EbB");
        town.Move('E', 'F');
        Assert.Equal('B', town.Thief);
        Assert.False(town.Game.theif.Object.IsActive || town.Game.box!.Object.IsActive);
        Assert.True(town.Game.hideTheif!.IsActive);
        // The passed turn brings the thief out on B again, now with the lock shown; the town has
        // no exit, and the game ends as caught.
        town.Move('F', 'E');
        Assert.True(town.Game.theif.Object.IsActive && town.Game.box.Object.IsActive && town.Game.boxLock!.IsActive);
        Assert.False(town.Game.hideTheif.IsActive);
        Assert.Equal(["caught"], town.Ends);
    }

    [Fact]
    public void TheGrandmotherStaysWithAThiefWhoHidesBehindHer()
    {
        using var town = new Town("AB BC CD EF", "D", 'A', "EgB");
        town.Move('E', 'F');
        Assert.Equal('B', town.Thief);
        Assert.Equal("B", town.Game.grandma!.NowPoint.Object.Name);
        Assert.True(town.Game.grandma.isTheifHide);
        town.Move('F', 'E');
        Assert.Equal('C', town.Thief);
        Assert.False(town.Game.grandma.isTheifHide);
    }

    [Fact]
    public void OnlyThePickedOfficerShowsHisWays()
    {
        using var town = new Town("AB EF FG HL", "L", 'A', "EB");
        town.Tap('E');
        Assert.Equal("F", town.Lit);
        // G is two streets from E and not lit, so the tap must leave him on F's neighbour E. The
        // next tap picks B, whose one street leads to the thief, hence no light at all.
        town.Tap('G');
        Assert.Equal("E", town.Officer('E').NowPoint.Object.Name);
        town.Tap('B');
        Assert.Equal("", town.Lit);
        Assert.False(town.Officer('E').isChoose);
        Assert.True(town.Officer('B').isChoose);
    }

    [Theory]
    [InlineData(59, "F")]
    [InlineData(61, "E")]
    public void AnOfficerIsLetGoNearALitPoint(float distance, string then)
    {
        using var town = new Town("AB BC EF", "C", 'A', "E");
        // The drop is off by the given distance straight up, so the limit lies between 59 and 61.
        // A drop that is too far leaves the officer where he was and still picked.
        town.Drag('E', town.At('F') + new Vector2(0, distance));
        Assert.Equal(then, town.Officer('E').NowPoint.Object.Name);
        Assert.Equal(then == "E", town.Officer('E').isChoose);
    }

    /// <summary>In the first of these towns he could run in circles for ever.</summary>
    [Theory]
    [InlineData(5)]
    [InlineData(8)]
    [InlineData(11)]
    public void HeGetsAwayFromThoseWhoOnlyRunAfterHim(int town)
    {
        var page = GamePage.Games.First(page => page.Name == "police");
        using var stage = page.Open(town);
        page.Players["lazy"](stage);
        // Read only after the player has come back, when the chase is over; running after the
        // thief must not win.
        Assert.False(GameHost.Of(stage.World).HasWon);
        page.Game.Close();
    }
}
