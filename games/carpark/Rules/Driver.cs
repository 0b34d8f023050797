namespace Curbline;

/// <summary>Looks out of the roof of a car, always at us: is cross at each bump, and laughs when the way is free.</summary>
public sealed class Driver : Component
{
    /// <summary>Seconds until a bump is forgotten.</summary>
    private const float Grudge = 1.8f;

    /// <summary>The camera looks down: so far he lays his head back.</summary>
    private const float Tilt = 26;

    private static readonly Quaternion Turn = Rotation.FromEuler(-Tilt, 180, 0);

    /// <summary>One of them is at the wheel.</summary>
    public List<SceneObject> people = [];

    private SceneObject? seated;
    private int who = -1;
    private Vector3 size;
    private Mood mood, felt;
    private float until;

    /// <summary>Cars of one kind are not all driven by the same.</summary>
    public void Seat(int number)
    {
        until = 0;
        if (who == number % people.Count) return;
        who = number % people.Count;
        if (seated != null) seated.Destroy();
        seated = World.Instantiate(people[who], Transform);
        mood = Mood.Usual;
    }

    /// <param name="seconds">Then he feels as all do who wait here.</param>
    public void Feel(Mood now, float seconds = Grudge)
    {
        felt = now;
        until = Clock.Time + seconds;
        Transform.LocalScale = size;
        Transform.PunchScale(size * new Vector3(-0.15f, 0.3f, -0.15f), 0.45f, 4);
    }

    protected override void OnCreate() => size = Transform.LocalScale;

    protected override void OnLateUpdate()
    {
        if (Transform.Rotation != Turn) Transform.Rotation = Turn;
        var now = Clock.Time < until ? felt : LevelController.ArePatient ? Mood.Usual : Mood.Grim;
        if (now == mood || seated == null) return;
        mood = now;
        seated.Feel(now);
    }
}
