/*
 * Gives scene objects small behaviours of their own: playing animator states and telling when they
 * end, effects for states, scrolling lines of items, following, looking at a target, switching
 * physics and remembering a first pose. Most of them stand alone and work through the calls of
 * their component, such as OnCreate and OnUpdate, with what their own methods have set before.
 * StateSMB and AnimatorEffectByEvent belong together: entering a state sends its name as an event,
 * and the effect registered under that name is shown.
 */
using KeshPuzzlewick.Plugins.Corvid.XodaCore.Behaviour;
using KeshPuzzlewick.Plugins.Corvid.XodaCore.Extension;

namespace KeshPuzzlewick.Plugins.Corvid.XodaCore.Behaviour
{
    /// <summary>Plays states by name, and tells when one is over.</summary>
    public sealed class AnimatorHelper : Component
    {
        /// <summary>
        /// Only states named here can be played or reported by this helper. Others are passed over
        /// without an error.
        /// </summary>
        public List<string> stateNameList = [];

        /// <summary>Each round of a state, not only its first one.</summary>
        public bool m_isCheckDoneLoop;

        [NotStored] public Action<string>? _doneCall;
        [NotStored] public Action<string, string>? _eventCall;

        private string m_checkState = "";
        private float m_checkNormalizedTime;

        /// <summary>
        /// Found or added at the first use and kept from then on.
        /// </summary>
        private Engine.Animator Figure => field == null ? field = Object.GetOrAdd<Engine.Animator>() : field;

        public void Play(string stateName, int layer = 0, float normalizedTime = float.NegativeInfinity)
        {
            if (!stateNameList.Contains(stateName)) return;
            Figure.Play(stateName, From(normalizedTime));
            // Comes after Figure.Play, so the step that Watch makes already works on the new
            // state.
            Watch(stateName);
        }

        /// <summary>A change that is under way is finished at once.</summary>
        public void ForceCrossFade(string stateName, float transitionDuration, int layer = 0, float normalizedTime = float.NegativeInfinity)
        {
            if (!stateNameList.Contains(stateName)) return;
            Figure.ForceCrossFade(stateName, transitionDuration, layer, normalizedTime);
            Watch(stateName);
        }

        /// <summary>
        /// Names the state only if it is in the list. Listeners of OnTriggerEvent get this name
        /// along with the event's text.
        /// </summary>
        public string GetCurrentAniName() => stateNameList.Contains(Figure.StateName) ? Figure.StateName : "";

        public void SetBool(string name, bool value) => Figure.Set(name, value);

        public void ForceUpdateOnce() => Figure.Step(0);

        public void OnTriggerEvent(ClipEvent animationEvent) => _eventCall.Tell(listener => listener(GetCurrentAniName(), animationEvent.Text));

        protected override void OnCreate()
        {
            // Takes up what the figure is already playing, so that its end can be noticed from the
            // first update on.
            m_checkState = Figure.StateName;
            m_checkNormalizedTime = Figure.Progress;
        }

        protected override void OnUpdate()
        {
            // While a fade leads to the watched state, StateName can still be the former one.
            // Without this the difference would be taken for the end of a state that has only
            // begun.
            if (Figure.IsBlending && Figure.NextStateName == m_checkState) return;
            var state = Figure.StateName;
            var now = Figure.Progress;
            var before = m_checkNormalizedTime;
            // Both fields are stored before the listener is told. It may call Play, which sets
            // them through Watch, and storing them afterwards would undo that.
            m_checkNormalizedTime = now;
            var watched = m_checkState;
            m_checkState = state;
            // Progress counts rounds in its whole part, so going from 0.9 to 1.1 ends a round and
            // going from 0.3 to 0.8 does not.
            var isRound = MathF.Floor(now) > MathF.Floor(before);
            // A state is over when another has taken its place, when its first round ends, or at
            // each later round if m_isCheckDoneLoop is set: 1.9 to 2.1 counts only then. Progress
            // that falls back from the second half, such as 0.95 to 0.05, counts as an end too.
            var isDone = state != watched || (isRound ? m_isCheckDoneLoop || before < 1 : before > 0.5f && before > now);
            // Whoever hears of it may play the next one.
            if (isDone && stateNameList.Contains(watched)) _doneCall.Tell(watched);
        }

        private void Watch(string state)
        {
            m_checkState = state;
            // Forgets the progress of the state before. If 0.95 were kept, the new state's 0.02
            // would look like a fall back and be told as its end.
            m_checkNormalizedTime = 0;
            ForceUpdateOnce();
        }

        /// <summary>
        /// Negative infinity stands for no given time and means the beginning.
        /// </summary>
        private static float From(float time) => float.IsNegativeInfinity(time) ? 0 : time;
    }

    /// <summary>Plays a state forwards or backwards, and tells as long as it is over.</summary>
    public sealed class SingleInAnimator : Component
    {
        private const string Speed = "speed";

        private Action? _doneCall;
        private string _aniName = "";
        private bool _isReverse;

        private Engine.Animator Figure => field == null ? field = Object.GetOrAdd<Engine.Animator>() : field;

        public void AddDoneCall(Action cb)
        {
            // Removing it first keeps a callback from being called twice when it is added twice.
            _doneCall -= cb;
            _doneCall += cb;
        }

        public void RemoveDoneCall(Action cb) => _doneCall -= cb;

        /// <summary>Turns round where it is.</summary>
        public void Play(string aniName, bool isReverse)
        {
            _aniName = aniName;
            _isReverse = isReverse;
            // The same state goes on from where it is, and another one starts at 0, or at 1 when
            // played backwards. The clamp matters because progress runs past the ends: a state
            // that reached 1.3 turns back at 1 at once, without first playing the surplus.
            Figure.Play(aniName, Figure.StateName == aniName ? Math.Clamp(Figure.Progress, 0, 1) : isReverse ? 1 : 0);
            Figure.Set(Speed, isReverse ? -1f : 1f);
        }

        public void PlayToEnd(string aniName)
        {
            // Without a name OnUpdate stays silent, so a jump to the end does not call the
            // listeners.
            _aniName = "";
            // The end depends on the direction last set: 1 when the speed is above zero, otherwise
            // 0.
            Figure.Play(aniName, Figure.Get(Speed) > 0 ? 1 : 0);
        }

        protected override void OnUpdate()
        {
            // Forwards the state is over past 1, backwards below 0, and also when the figure has
            // gone to another state. The listeners are then called at every update until Play or
            // PlayToEnd changes that, so one that wants a single call must remove itself.
            if (_aniName == "" || (Figure.StateName == _aniName && (_isReverse ? Figure.Progress >= 0 : Figure.Progress <= 1))) return;
            _doneCall.Tell();
        }
    }

    /// <summary>Shows effects when states begin.</summary>
    public sealed class AnimatorEffectByEvent : Component
    {
        public readonly record struct EffectItem(string eventName, string resPath, float delayDestroy, Vector3 offsetPos, Vector3 offsetAngle);

        private readonly Dictionary<string, EffectItem> _effectDic = [];

        /// <summary>
        /// A second effect for the same event name replaces the first.
        /// </summary>
        public void AddEventEffect(string eventName, string resPath, float delayDestroy, Vector3 offsetPos, Vector3 offsetAngle) =>
            _effectDic[eventName] = new(eventName, resPath, delayDestroy, offsetPos, offsetAngle);

        public void OnEffectEventCall(ClipEvent animationEvent)
        {
            // An event without an effect, or a prefab that does not load, shows nothing.
            if (!_effectDic.TryGetValue(animationEvent.Text, out var effect) || ResourceManager.ResourceLoad.LoadPrefab(effect.resPath)
                is not { } shown) return;
            // The parent is set first, as the offsets that follow are measured from it.
            shown.Transform.SetParent(Transform, false);
            shown.Transform.LocalPosition = effect.offsetPos;
            shown.Transform.LocalEuler = effect.offsetAngle;
            shown.Destroy(effect.delayDestroy);
        }
    }

    /// <summary>Things on lines in the world, more than one sees at once. The game fills each place.</summary>
    public sealed class ScrollBehaviour : Component
    {
        public delegate void ListItemRenderer(int index, Transform item, bool isShow);

        private sealed class ItemInfo(Transform trans)
        {
            public Transform Trans => trans;

            public bool IsShow { get; set; }
        }

        /// <summary>
        /// The distance between neighbours on a line, and the length of a line that is in view.
        /// RefreshItems reads both, so they are set before numItems.
        /// </summary>
        public float spaceDis = 0.1f, visibleDis = 0.5f;

        /// <summary>Where each line begins.</summary>
        public List<Vector3> lines = [];

        public Vector3 touchSize = Vector3.One;

        /// <summary>Hears -1 for a place that is not needed. It also switches a place on again.</summary>
        [NotStored] public ListItemRenderer? itemRenderer;

        private readonly Dictionary<int, List<ItemInfo>> _objectDic = [];
        private Vector3? _startPos;
        private float _maxScrollDis, _curScrollDis;

        public int numItems
        {
            get;
            set
            {
                // Setting the number refills all places and scrolls back to the beginning, even
                // when the number is the same.
                field = value;
                RefreshItems();
            }
        }

        /// <summary>
        /// Rounded up, so that all items find a place: 7 items on 3 lines give 3 per line, filled
        /// with 3, 3 and 1. No lines give 0 and avoid a division by zero.
        /// </summary>
        private int PerLine => lines.Count == 0 ? 0 : (numItems + lines.Count - 1) / lines.Count;

        public void RefreshItems()
        {
            // Only what does not fit into view can be scrolled. Twelve items at 0.1 with 0.5 in
            // view leave 0.7, and three leave 0.
            _maxScrollDis = Math.Max(0, spaceDis * PerLine - visibleDis);
            foreach (var (line, start) in lines.Index())
            {
                if (!_objectDic.TryGetValue(line, out var places)) _objectDic[line] = places = [];
                var first = line * PerLine;
                var used = 0;
                // The second condition ends the last filled line early and leaves lines after it
                // empty. Places made earlier are used again, and new ones are made only when these
                // run out.
                for (; used < PerLine && first + used < numItems; used++)
                {
                    if (used == places.Count) places.Add(new(Make()));
                    var place = places[used];
                    // The half puts each item in the middle of its stretch: at 0.1 apart they
                    // stand at 0.05, 0.15 and so on.
                    place.Trans.LocalPosition = start + new Vector3((used + 0.5f) * spaceDis, 0, 0);
                    place.IsShow = true;
                    itemRenderer?.Invoke(first + used, place.Trans, true);
                }

                foreach (var place in places.Skip(used).Where(place => place.IsShow))
                {
                    itemRenderer?.Invoke(-1, place.Trans, false);
                    place.Trans.Object.SetActive(false);
                }
            }

            SetScrollPer(0);
        }

        /// <param name="distance">In units of the world.</param>
        public void SetScrollPer(float distance)
        {
            _curScrollDis = Math.Clamp(distance, 0, _maxScrollDis);
            UpdateNewPos();
        }

        /// <summary>Before it was ever seen it has no place to start from.</summary>
        public void UpdateNewPos()
        {
            if (_startPos is { } start) Transform.LocalPosition = start - _curScrollDis * Vector3.Transform(Vector3.UnitX, Transform.Rotation);
        }

        public Transform? GetItemTrans(int index) =>
            PerLine > 0 && index >= 0 && _objectDic.TryGetValue(index / PerLine, out var places) ? places.ElementAtOrDefault(index % PerLine)?.Trans : null;

        protected override void OnCreate()
        {
            _startPos = Transform.LocalPosition;
            // A distance set before this was only remembered, and is applied now that the start is
            // known.
            UpdateNewPos();
        }

        private Transform Make()
        {
            var touch = World.Create<BoxCollider>("Item", Transform);
            // Raised by half its height, so the box stands on its place. The size is read only
            // here, so touchSize must be set before the places are made.
            touch.Offset = new(0, touchSize.Y / 2, 0);
            touch.Size = touchSize;
            return touch.Transform;
        }
    }

    public sealed class DontDestroy : Component
    {
        protected override void OnStart() => World.Scenes.Keep(Object);
    }

    /// <summary>Keeps its distance to something and turns with it.</summary>
    public sealed class FollowBehaviour : Component
    {
        public Transform? _followTrans;

        private Vector3 _followPos, _followAngle;
        private bool _isFollow;

        public void SetFollowTrans(Transform trans)
        {
            _followTrans = trans;
            // The distance and turn are measured at this call, not when following is switched on.
            // The distance keeps to the axes of the world and does not swing round when the target
            // turns.
            _followPos = Transform.Position - trans.Position;
            _followAngle = Transform.Euler - trans.Euler;
        }

        public void SetIsFollow(bool flag) => _isFollow = flag;

        protected override void OnCreate()
        {
            // A target given beforehand is measured from where both stand now.
            if (_followTrans != null) SetFollowTrans(_followTrans);
        }

        protected override void OnLateUpdate()
        {
            // Done in the late update, so that moves the target made in this frame's update are
            // already counted.
            if (_isFollow && _followTrans != null) (Transform.Position, Transform.Euler)
                = (_followTrans.Position + _followPos, _followTrans.Euler + _followAngle);
        }
    }

    public sealed class LookAtBehaviour : Component
    {
        public Transform? m_target;

        public void SetLookTarget(SceneObject target) => m_target = target.Transform;

        public void SetLookTarget(Transform target) => m_target = target;

        protected override void OnUpdate()
        {
            if (m_target != null) Transform.LookAt(m_target.Position);
        }
    }

    /// <summary>Marks an object for scripts.</summary>
    public sealed class LuaBehaviour : Component;

    public sealed class PhysicController : Component
    {
        public void EnablePhysics() => Switch(true);

        public void DisablePhysics() => Switch(false);

        private void Switch(bool isOn)
        {
            // Bodies are not switched off but only lose their weight, and get a full share of 1
            // when physics returns, whatever they had before. Of the shapes, only mesh colliders
            // are switched.
            foreach (var body in Object.GetAllBelow<Body3D>()) body.GravityShare = isOn ? 1 : 0;
            foreach (var shape in Object.GetAllBelow<MeshCollider>()) shape.Enabled = isOn;
        }
    }

    /// <summary>Remembers how its object stood in the beginning.</summary>
    public sealed class TransformHelper : Component
    {
        private (Vector3 Place, Quaternion Turn, Vector3 Size)? beginning;

        /// <summary>Nothing has changed yet while it was never seen.</summary>
        private (Vector3 Place, Quaternion Turn, Vector3 Size) Beginning =>
            beginning ?? (Transform.LocalPosition, Transform.LocalRotation, Transform.LocalScale);

        public Vector3 GetInitScale() => Beginning.Size;

        public Vector3 GetInitPos() => Beginning.Place;

        public Quaternion GetInitQua() => Beginning.Turn;

        public void RestoreInit(float time) => Transform.SetLocalPose(GetInitPos(), GetInitQua(), GetInitScale());

        /// <summary>
        /// Nothing is remembered yet at the first call, so Beginning reads the present pose and
        /// this keeps it. Later moves no longer change what the getters give.
        /// </summary>
        protected override void OnCreate() => beginning = Beginning;
    }
}

namespace KeshPuzzlewick.Plugins.Corvid.XodaCore.Animator
{
    /// <summary>Tells the figure's effects that a state begins.</summary>
    public sealed class StateSMB : StateBehaviour
    {
        /// <summary>
        /// Must be the same as the event name given to AddEventEffect, since the effect is looked
        /// up by it.
        /// </summary>
        public string stateName = "";

        public override void OnEnter(Engine.Animator animator, AnimatorState state)
        {
            if (animator.Get<AnimatorEffectByEvent>() is { } effects) effects.OnEffectEventCall(new() { Text = stateName });
        }
    }
}
