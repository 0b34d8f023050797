namespace RurireziVodevezod;

// What one sees of a duel: the two at the start, whose turn it is, health, words, and the end of whoever loses.
public sealed partial class RurireziVodevezodLevelEnter
{
    private const float OffScreen = 750, Under = -1000, HeadTop = 420, SlideTime = 0.2f, VersusDelay = 0.5f, OpeningTime = 2, StartPause = 0.5f;
    private const float BannerWay = 670, SmallGuest = 0.3f, LargeGuest = 0.7f, GuestTime = 1.2f, GulpDelay = 0.35f, RayTime = 1.7f;

    /// <summary>The panel of the start: "player" and "enemy" slide into it, and then comes "VS".</summary>
    public Transform startAnim = null!;

    public Image startIcon1 = null!, startIcon2 = null!, playerImg = null!, enemyImg = null!;
    public Text startName1 = null!, startName2 = null!, playerHpText = null!, enemyHpText = null!;
    public Bar playerHpImg = null!, enemyHpImg = null!;

    /// <summary>At the edge towards somebody who is out of sight.</summary>
    public Distance playerDistance = null!, enemyDistance = null!;

    /// <summary>Explains the first levels, and has a button.</summary>
    public Transform guidePanel = null!;

    /// <summary>For a head that was hit, for whose turn it is, and for the last strike, with what darkens the picture then.</summary>
    public Transform headTips = null!, roleTips = null!, lastTips = null!, lastMask = null!;

    /// <summary>Shows how to pull.</summary>
    public Transform fingerTip = null!;

    /// <summary>Behind a head that was hit.</summary>
    public Transform Rays = null!;

    /// <summary>Comes for whoever has lost.</summary>
    public Transform failAnimtion = null!;

    public SceneObject winEffect = null!, groundEffect = null!;

    /// <summary>By the hour: where a shot lands, something between these two flies up.</summary>
    public Color[] groundEffColor1 = [], groundEffColor2 = [], TownColors = [];

    private Tween? opening, seqs, headSeq;

    /// <summary>Runs down while a shot flies towards somebody.</summary>
    /// <param name="x">Where the camera is.</param>
    public void SetShowDistance(float x)
    {
        if (state != STATE.WEAPON) return;
        Count(playerDistance, x - player.Feet.X);
        Count(enemyDistance, enemy.Feet.X - x);

        static void Count(Distance label, float meters)
        {
            if (!label.Object.IsActive) return;
            if (meters < 0) label.Object.SetActive(false);
            else label.Show(meters);
        }
    }

    public void StartAnimation()
    {
        Eye.SetTarget(GetEnemy(), 0, false);
        Introduce(player, startIcon1, startName1);
        Introduce(enemy, startIcon2, startName2);
        startAnim.Object.SetActive(true);
        opening = Slide(startAnim.Find("player")!, -OffScreen).OnDone(() =>
        {
            startAnim.Object.SetActive(false);
            CallLater(GameStart, StartPause);
        });
        Slide(startAnim.Find("enemy")!, OffScreen);
        var versus = startAnim.Find("VS")!;
        versus.LocalScale = Vector3.Zero;
        versus.ScaleTo(1, SlideTime).Delay(VersusDelay).Ease(Ease.BackOut);

        static void Introduce(Role role, Image icon, Text name)
        {
            var known = role.Get<RoleIcon>()!;
            icon.Sprite = known.icon;
            name.Content = known.RoleName;
        }

        static Sequence Slide(Transform side, float from)
        {
            var home = side.LocalPosition;
            side.LocalPosition = home with { X = home.X + from };
            return side.Sequence().Append(side.LocalMoveXTo(home.X, SlideTime)).Wait(OpeningTime - SlideTime)
                .Append(side.LocalMoveXTo(home.X + from, SlideTime / 2));
        }
    }

    /// <summary>The first levels wait until one has read it.</summary>
    public void ShowGuide()
    {
        if (levelId > GuidedStarts)
        {
            StartTurns();
            return;
        }

        guidePanel.Object.SetActive(true);
        guidePanel.Object.GetBelow<Button>()!.Clicked.Add(() =>
        {
            SoundManager.Ins.PlaySoundByType(SoundType.Btn);
            guidePanel.Object.SetActive(false);
            StartTurns();
        });
    }

    public void DelayShowFinger()
    {
        fingerTip.Object.SetActive(true);
        fingerTip.Position = new(player.Feet + new Vector2(-0.3f, 1.1f), fingerTip.Position.Z);
        fingerTip.MoveBy(new(-1.5f, -1.5f, 0), 1).Ease(Ease.SineInOut).Loop();
    }

    public void CloseFingerTip()
    {
        fingerTip.KillTweens();
        fingerTip.Object.SetActive(false);
    }

    /// <summary>Whose turn it is, and how far the other one is.</summary>
    public void SetRoleTip()
    {
        var isOurs = state == STATE.PLAYER;
        roleTips.Object.GetBelow<Text>(true)!.Content = $"{RurireziVodevezodEnter.RoleTip}{(isOurs ? 1 : 2)}";
        seqs?.Kill();
        roleTips.Object.SetActive(true);
        roleTips.LocalPosition = roleTips.LocalPosition with { X = -BannerWay };
        seqs = roleTips.Sequence().Append(roleTips.LocalMoveXTo(0, 0.3f).Ease(Ease.CircIn)).Wait(1)
            .Append(roleTips.LocalMoveXTo(BannerWay, 0.1f).Ease(Ease.CircOut));
        HideDistance();
        (isOurs ? enemyDistance : playerDistance).Show(enemy.Feet.X - player.Feet.X);
    }

    public void ColliderHead(Role role)
    {
        Rays.Object.SetActive(true);
        Rays.Position = new(role.Feet + new Vector2(0, 3), 3);
        Rays.SpinBy(new(0, 0, 40), RayTime).OnDone(() => Rays.Object.SetActive(false));
        headSeq?.Kill();
        headTips.Object.SetActive(true);
        headTips.LocalPosition = headTips.LocalPosition with { Y = Under };
        headSeq = headTips.Sequence().Append(headTips.LocalMoveYTo(HeadTop, 0.5f)).Wait(1).Append(headTips.LocalMoveYTo(Under, 0.2f))
            .OnDone(() => headTips.Object.SetActive(false));
    }

    /// <summary>Words that fly up.</summary>
    public void TextTip(Vector3 worldPos, string text) => FlyingText.Show(World, text, worldPos, 1, Color.Rgb(0xFFD23F), 0.5f);

    /// <summary>After a while, wherever it is then.</summary>
    public void TweenTextTip(float delay, Transform trans, string text) => CallLater(() => TextTip(trans.Position, text), delay);

    /// <summary>Something has come down there.</summary>
    public void GoundEffect(Vector3 position)
    {
        var hour = (int)rodeType;
        World.Effects.Play(groundEffect, position, color: Color.Lerp(groundEffColor1[hour], groundEffColor2[hour], World.Dice.Range(0, 1f)));
    }

    /// <summary>Something small comes along his tower, and is not small any more.</summary>
    public void GameFail()
    {
        if (!gameFlag) return;
        gameFlag = false;
        GameSigns.HideHint(World, forGood: true);
        HideDistance();
        Eye.SetTarget(GetPlayer(), TurnLag, true);
        player.LastAnimation(false);
        player.Get<Body2D>()!.Destroy();
        var guest = failAnimtion;
        var place = player.Transform.Position;
        guest.Object.SetActive(true);
        guest.Position = place + new Vector3(-2, 0, -0.8f);
        guest.LocalScale = new(SmallGuest);
        guest.JumpTo(place + new Vector3(-1, 0, -0.8f), 0.8f, GuestTime).Delay(0.3f).OnDone(() =>
        {
            guest.Position = place + new Vector3(-0.2f, 0, -0.8f);
            guest.ScaleTo(LargeGuest, 0.2f).Ease(Ease.BackOut);
            CallLater(() =>
            {
                player.Transform.LocalScale = Vector3.Zero;
                World.Sounds.Play("gulp");
                guest.PunchScale(new(0.2f, -0.1f, 0.2f), 0.6f, 4);
            }, GulpDelay);
            CallLater(DelayFail, ResultDelay);
        });
    }

    /// <summary>Who has seen it often needn't wait.</summary>
    protected override void OnUpdate()
    {
        if (opening is { IsRunning: true } && World.Input.WentDown) opening.Finish();
    }

    private void Paint()
    {
        foreach (var picture in Eye.Town.Object.GetAllBelow<SpriteRenderer>(true)) picture.Color *= TownColors[(int)rodeType];
    }

    private void ShowIcons()
    {
        var ours = player.Get<RoleIcon>()!.icon;
        var theirs = enemy.Get<RoleIcon>()!.icon;
        playerImg.Sprite = ours;
        playerDistance.icon.Sprite = ours;
        enemyImg.Sprite = theirs;
        enemyDistance.icon.Sprite = theirs;
    }

    private void ShowHealth()
    {
        playerHpImg.Show(playerHp / Row.playerHp);
        enemyHpImg.Show(enemyHp / Row.enemyHp);
        playerHpText.Content = $"{(int)playerHp}/{(int)Row.playerHp}";
        enemyHpText.Content = $"{(int)enemyHp}/{(int)Row.enemyHp}";
    }

    private void HideDistance()
    {
        playerDistance.Object.SetActive(false);
        enemyDistance.Object.SetActive(false);
    }

    private void ShowLastStrike()
    {
        SoundManager.Ins.PlaySoundByType(SoundType.FinishHim);
        headSeq?.Finish();
        lastMask.Object.SetActive(true);
        lastTips.Object.SetActive(true);
        lastTips.LocalScale = Vector3.Zero;
        lastTips.Sequence().Append(lastTips.ScaleTo(1, 0.3f).Ease(Ease.BounceIn)).Wait(0.6f).Append(lastTips.ScaleTo(0, 0.1f))
            .OnDone(() => lastMask.Object.SetActive(false));
    }
}
