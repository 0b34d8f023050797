/*
 * The level editor's main screen, and the reading of typed numbers for it and its panels. Opening
 * it puts the game in editor mode and makes sure there is a hanger and some plug places; its
 * buttons open the panels that add more. The minus button arms a cut, which the next tap carries
 * out in OnUpdate. Saving checks the inputs, has LevelsManager write what is in sight, and then
 * makes that level the current one.
 */
using System.Globalization;

namespace ZedovaVuvavuMiniGame;

/// <summary>Makes levels of one's own, out of the ropes and places in sight.</summary>
public sealed class MenuEditor : MenuAbs<MenuEditor>
{
    private const float HangerHeight = 3.8f;

    /// <summary>The next tap takes away what it hits; one on a button, nothing.</summary>
    private bool isCut;

    public SceneObject _btns = null!;
    public InputField _levelDirectoryInput = null!, _numberOfStepsInput = null!;

    /// <summary>Tells what has just happened.</summary>
    public Text note = null!;

    /// <summary>Opens the editor.</summary>
    public SceneObject way = null!;

    /// <summary>What only those need who play.</summary>
    public List<SceneObject> play = [];

    /// <summary>Levels of one's own come after those of the game.</summary>
    public int firstOwnLevel = 1;

    public void OpenEditor()
    {
        // Must close first: this also calls off a start that is still fading, which would
        // otherwise begin the game under the editor.
        MenuMain.instance!.Close();
        Open();
    }

    public override void Open()
    {
        // A second pass would add ShowLevel to the event twice, while Close takes it off once.
        if (isOpened) return;
        base.Open();
        ShowInputs(true);
        var game = ZedovaVuvavuGame.instance!;
        game.EditorMode();
        BrenloGameUtilities.OnChangeCurrentLevel += ShowLevel;
        // Offers a number that can be saved: with level 3 current and own levels from 21 on, it
        // shows 21.
        ShowLevel(Math.Max(BrenloGameUtilities.LevelCurrent, firstOwnLevel));
        // Saving refuses fewer than 1 step.
        _numberOfStepsInput.Show($"{Math.Max(BrenloGameUtilities.NumberOfStepsCurrent, 1)}");
        if (ZedovaVuvavuGame.hangerManager._curHanger == null) ZedovaVuvavuGame.hangerManager.InstantiateNewHanger(0, new(0, HangerHeight, 0));
        // Places that are already there are kept; only an empty yard gets a full set in colour 0.
        if (ZedovaVuvavuGame.plugPlacesManager.plugPlaces.Count > 0) return;
        for (var i = 0; i < GameConfig.MostPlugPlaces; i++) ZedovaVuvavuGame.plugPlacesManager.AddPlugPlace(0);
    }

    /// <summary>
    /// Hides the editor but leaves the game in editor mode; HandleBtnClose_Click ends that too.
    /// </summary>
    public override void Close()
    {
        if (!isOpened) return;
        base.Close();
        StopCutting();
        ShowInputs(false);
        BrenloGameUtilities.OnChangeCurrentLevel -= ShowLevel;
    }

    public void HandleBtnClose_Click()
    {
        Close();
        ZedovaVuvavuGame.instance!.EditorModeExit();
    }

    public void OnAddBtnClick() => MenuAddRope.instance!.Open();

    public void OnAddPlugPlaceBtnClick() => MenuAddPlugPlace.instance!.Open();

    public void OnAddHangerBtnClick() => MenuAddHanger.instance!.Open();

    public void OnSetLocksClick() => MenuLockRope.instance!.Open();

    public void OnMinusBtnClick()
    {
        isCut = true;
        Tell("Tap what shall go");
        ZedovaVuvavuGame.ropeManager.DeleteRopeStatus();
    }

    /// <summary>Writes the level; it is there to be played when the editor closes.</summary>
    public void SaveCurMeshState()
    {
        if (!Inputs.Whole(_levelDirectoryInput, 1, 9999, out var level) || !Inputs.Whole(_numberOfStepsInput, 1, 99, out var steps)) return;
        // LoadLevel doesn't look on the device for levels below this number, so one saved there
        // would never be played.
        if (level < firstOwnLevel)
        {
            Tell($"Yours begin with {firstOwnLevel}");
            return;
        }

        // LoadLevel takes a level without ropes for none at all and would turn to the host's
        // instead.
        if (ZedovaVuvavuGame.ropeManager.ropes.Count == 0)
        {
            Tell("A level needs a rope");
            return;
        }

        if (!ZedovaVuvavuGame.levelsManager.SaveCurMeshState(level, steps))
        {
            Tell("It couldn't be saved");
            return;
        }

        // Only after the file is written, so a failed save leaves the current level as it was.
        BrenloGameUtilities.LevelCurrent = level;
        Tell($"Saved as level {level}");
    }

    public void OnBackBtnClick() => ZedovaVuvavuEnter.Send(GameConfig.ZedovaVuvavuEnter_MsgCode.GAME_CLOSE);

    public void OnRestBtnClick() => ZedovaVuvavuEnter.Send(GameConfig.ZedovaVuvavuEnter_MsgCode.STAGE_RESET);

    protected override void OnUpdate()
    {
        if (!isCut || !World.Input.WentDown) return;
        // A tap on the interface or into the void removes nothing, yet it still uses up the cut
        // below.
        if (!World.Pointers.IsOverInterface() && ZedovaVuvavuGame.gameController.Find(World.Input.Position) is { } hit)
        {
            // What was hit may be just a piece of a rope, so its checker is sought upwards; a plug
            // place has to be on the hit object itself.
            if (hit.Object.GetAbove<RopeChecker>() is { } checker) ZedovaVuvavuGame.ropeManager.RemoveRope(checker.hostRope.ID);
            else if (hit.Object.Get<PlugPlace>() is { } place) ZedovaVuvavuGame.plugPlacesManager.RemovePlugPlace(place.ID);
        }

        StopCutting();
    }

    /// <summary>
    /// For a menu that is destroyed while open. After Close the handler is already gone, and
    /// removing it again does nothing.
    /// </summary>
    protected override void OnDestroy() => BrenloGameUtilities.OnChangeCurrentLevel -= ShowLevel;

    private void StopCutting()
    {
        // Close calls this whether or not a cut is armed; the ropes are reset only if
        // OnMinusBtnClick had changed them.
        if (!isCut) return;
        isCut = false;
        Tell("");
        ZedovaVuvavuGame.ropeManager.RestDeleteRopeStatus();
    }

    private void Tell(string text) => note.Content = text;

    private void ShowInputs(bool on)
    {
        _btns.SetActive(on);
        _levelDirectoryInput.Object.SetActive(on);
        _numberOfStepsInput.Object.SetActive(on);
        // The way into the editor and the signs for players show just when the editor's inputs
        // don't.
        way.SetActive(!on);
        foreach (var sign in play) sign.SetActive(!on);
        if (on) GameSigns.HideHint(World, forGood: true);
        Tell("");
    }

    private void ShowLevel(int level) => _levelDirectoryInput.Show($"{level}");
}

/// <summary>Reads what was typed. A field that holds something else shakes, and nothing is done.</summary>
internal static class Inputs
{
    /// <summary>
    /// Both bounds are allowed. On false the number is 0 for unreadable text, or what was typed if
    /// it is out of range: 120 with a most of 99 gives false and 120.
    /// </summary>
    public static bool Whole(InputField field, int least, int most, out int number) =>
        Accept(field, int.TryParse(field.Content, NumberStyles.AllowLeadingWhite | NumberStyles.AllowTrailingWhite | NumberStyles.AllowLeadingSign,
            CultureInfo.InvariantCulture, out number)
            && number >= least && number <= most);

    /// <summary>
    /// The decimal sign is a point whatever the device's language: "3.8" is read, "3,8" is refused.
    /// NaN fails the comparisons.
    /// </summary>
    public static bool Broken(InputField field, float least, float most, out float number) =>
        Accept(field, float.TryParse(field.Content, NumberStyles.Float, CultureInfo.InvariantCulture, out number) && number >= least && number <= most);

    /// <summary>With a comma between them.</summary>
    public static bool Numbers(InputField field, int count, out float[] numbers)
    {
        var parts = field.Content.Split(',', StringSplitOptions.TrimEntries);
        numbers = new float[parts.Length];
        // The count is a minimum, and a negative one accepts any length. "1, 2,3" gives three
        // numbers; "1,,2" fails on its empty part.
        var isGood = count < 0 || parts.Length >= count;
        // TryParse also accepts NaN and infinity, which could be neither a rope's number nor a
        // place, hence the check for finite values.
        for (var i = 0; i < parts.Length; i++)
            isGood &= float.TryParse(parts[i], NumberStyles.Float, CultureInfo.InvariantCulture, out numbers[i]) && float.IsFinite(numbers[i]);
        return Accept(field, isGood);
    }

    private static bool Accept(InputField field, bool isGood)
    {
        if (isGood) return true;
        field.World.Sounds.Play("error");
        field.Transform.PunchTurn(new(0, 0, 4), 0.3f, 4);
        return false;
    }
}

/// <summary>Opens a chosen level when a scene for editing starts.</summary>
public sealed class ZedovaVuvavuEditorController : Component
{
    public int CurLevel = 1;

    /// <summary>
    /// Needs ZedovaVuvavuGame.instance to be set by the time this runs.
    /// </summary>
    protected override void OnStart() => ZedovaVuvavuGame.instance!.LoginInToGame(CurLevel);
}
