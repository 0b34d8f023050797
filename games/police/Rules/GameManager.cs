namespace DuZhuTa;

/// <summary>Answers each move of an officer with one of the thief, and decides when he is caught or gone.</summary>
public sealed class GameManager : ComponentSingleton<GameManager>
{
    private const int BoxRestTurns = 3;

    /// <summary>Of the officers' moves, when the bar warns them.</summary>
    private const float Few = 2.5f;

    public AIController theif = null!;

    /// <summary>Wanders about. The thief can hide with her.</summary>
    public AIController? grandma;

    /// <summary>The thief can hide in it for a turn.</summary>
    public AIController? box;

    /// <summary>Sees the board.</summary>
    public Camera UICamera = null!;

    /// <summary>Shown instead of the box while the thief is in it.</summary>
    public SceneObject? hideTheif;

    /// <summary>On the box as long as the thief cannot get into it again.</summary>
    public SceneObject? boxLock;

    /// <summary>For towns that lock him up in the end.</summary>
    public Cage? cage;

    /// <summary>Follows a thief who gets away.</summary>
    public Pursuit? pursuit;

    /// <summary>Shows how many more moves are good ones.</summary>
    public GoalBar? bar;

    /// <summary>The last one empties the bar.</summary>
    public float mostMoves = 1;

    public event Action? failCallBack;
    public event Action? successCallBack;

    /// <summary>An officer has moved: it is the thief's turn.</summary>
    [field: NotStored] public bool isPlayerMove { get; set; }

    public bool isGameOver { get; private set; }

    /// <summary>Where the thief went last.</summary>
    public MovePoint? nextPoint { get; private set; }

    /// <summary>Lets the thief onto the places of the grandmother and of the box, unless he comes from there.</summary>
    /// <param name="onlyWithRoom">Only where there is a way on.</param>
    public void OpenShelters(bool onlyWithRoom = false)
    {
        Open(grandma);
        if (box != null && box.intervalTime == 0) Open(box);

        void Open(AIController? shelter)
        {
            if (shelter == null || shelter.isTheifHide || (onlyWithRoom && !shelter.NowPoint.IsCanMove())) return;
            shelter.NowPoint.isEnpty = true;
        }
    }

    protected override void OnUpdate()
    {
        if (!isPlayerMove || isGameOver) return;
        var moves = CountMove();
        if (!theif.NowPoint.IsTheifCanMove())
        {
            Catch();
            return;
        }

        if (moves < 0.5f)
        {
            // Nobody runs after him for ever.
            Escape();
            return;
        }

        isPlayerMove = false;
        theif.NowPoint.GetAllMovePoint();
        var next = nextPoint = ChooseNextPoint();
        LeaveBox();
        theif.move(next);
        CloseShelters();
        EnterBox();
        if (next.pointType == E_PointType.Exit)
        {
            Escape();
            return;
        }

        PointManager.Instance!.ClearAllPoint();
        if (grandma != null && grandma.NowPoint != theif.NowPoint) grandma.isTheifHide = false;
        if (!theif.NowPoint.IsTheifCanMove())
        {
            Catch();
            return;
        }

        CloseShelters();
        GrandMaMove();
        PointManager.Instance.ClearAllPoint();
        theif.Object.Feel(theif.NowPoint.connectPointList.Count(point => point.isEnpty) > 1 ? Mood.Usual : Mood.Scared);
    }

    /// <summary>Tells how many are left.</summary>
    private float CountMove()
    {
        if (bar == null) return mostMoves;
        bar.Value -= 1 / mostMoves;
        var left = bar.Value * mostMoves;
        if (left < Few) bar.Warn();
        return left;
    }

    /// <summary>Towards the nearest exit, or anywhere when all ways are blocked.</summary>
    private MovePoint ChooseNextPoint()
    {
        if (PointManager.Instance!.GetNextPoint() is not { } point) return World.Dice.Pick(theif.NowPoint.canMovePointList);
        while (point.step > 1) point = point.frontPoint!;
        return point;
    }

    private void CloseShelters()
    {
        if (grandma != null) grandma.NowPoint.isEnpty = false;
        if (box != null) box.NowPoint.isEnpty = false;
    }

    private void LeaveBox()
    {
        if (box != null && box.NowPoint == theif.NowPoint) HideInBox(false);
    }

    private void EnterBox()
    {
        if (box == null) return;
        if (box.NowPoint == theif.NowPoint)
        {
            HideInBox(true);
            box.intervalTime = BoxRestTurns;
        }

        if (box.intervalTime > 0) box.intervalTime--;
        if (boxLock != null) boxLock.SetActive(box.intervalTime > 0);
    }

    private void HideInBox(bool hides)
    {
        box!.isTheifHide = hides;
        if (hideTheif != null) hideTheif.SetActive(hides);
        box.Object.SetActive(!hides);
        theif.Object.SetActive(!hides);
    }

    /// <summary>She goes on in two turns out of three, unless the thief hides behind her.</summary>
    private void GrandMaMove()
    {
        if (grandma == null) return;
        if (grandma.NowPoint == theif.NowPoint)
        {
            grandma.isTheifHide = true;
            return;
        }

        if (World.Dice.Range(0, 3) == 1)
        {
            Log.Info("不动");
            return;
        }

        grandma.NowPoint.GetCanMovePoint();
        var free = grandma.NowPoint.canMovePointList;
        if (free.Count > 0) grandma.move(World.Dice.Pick(free));
    }

    private void Catch()
    {
        isGameOver = true;
        LeaveBox();
        if (box != null && box.NowPoint == theif.NowPoint) box.Object.SetActive(false);
        theif.GiveUp();
        theif.Object.Feel(Mood.Sad);
        // He may still be on his way there.
        if (cage != null) cage.FallOver(theif.NowPoint.Transform);
        successCallBack.Tell();
        MusicManager.Instance!.PlayMusic(PoliceSound.Caught);
        Log.Info("gameover");
    }

    /// <summary>He hops for joy and leaves over the upper edge of the board.</summary>
    private void Escape()
    {
        isGameOver = true;
        LeaveBox();
        theif.Object.Feel(Mood.Grin);
        failCallBack.Tell();
        var figure = (Rectangle)theif.Transform;
        theif.Sequence().Wait(0.5f)
            .Append(Rise(60, 0.5f).Relative())
            .Append(Rise(-60, 0.5f).Relative())
            .Append(Rise(1000, 1.5f));
        if (pursuit != null) pursuit.Follow(theif.Transform);
        MusicManager.Instance!.PlayMusic(PoliceSound.Escaped);
        Log.Info("失败");

        Tween Rise(float height, float seconds) =>
            theif.Animate(() => figure.AnchoredPosition.Y, y => figure.AnchoredPosition = figure.AnchoredPosition with { Y = y }, height, seconds);
    }
}
