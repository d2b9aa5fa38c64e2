// What the app draws, as the phone's native side gets it: nothing is laid out or painted, but what the system would
// refuse or lose is found. It shares `host` with `nativeSide.js`, which runs first.
(() => {
  const { host } = globalThis;
  const { alerts, callable, emitExpo, isIos, later, module, now, WINDOW } = host.side;

  const roots = new Map();
  let dispatch;

  const change = (node, props, children = node.children) => {
    const changed = { ...node, props: { ...node.props, ...props }, children: [...children] };
    if (props) checkGradient(changed);
    return changed;
  };

  /** Nothing is laid out: a view without a size of its own has that of the window. */
  function frameOf({ props = {} } = {}) {
    const size = (own, whole) => (typeof own === "number" ? own : whole);
    return [0, 0, size(props.width, WINDOW.width), size(props.height, WINDOW.height)];
  }

  function* inside(nodes, path = []) {
    for (const node of nodes) {
      yield [node, path];
      yield* inside(node.children, [...path, node]);
    }
  }
  const textIn = (node) => [...inside([node])].map(([{ props }]) => props.text ?? "").join("");

  const measured = new Set();
  function tellLayouts(nodes) {
    for (const [{ tag, handle, props }] of nodes) {
      if (!props.onLayout || measured.has(tag)) continue;
      measured.add(tag);
      const [x, y, width, height] = frameOf({ props });
      later(() => dispatch(handle, "topLayout", { target: tag, layout: { x, y, width, height } }));
    }
  }

  /** The library for drawings takes the alpha of a stop from its opacity alone. */
  function checkGradient({ type, props, handle }) {
    if (!/^RNSVG(Linear|Radial)Gradient$/.test(type) || !props.gradient) return;
    const stops = [handle.return?.memoizedProps?.children].flat(Infinity).filter((child) => child?.props);
    const lost = stops.map((stop) => stop.props.stopColor).find((color) => /^#\w{8}$|^rgba/.test(color));
    if (lost) host.find(`The gradient “${props.name}” loses the alpha of ${lost}: it needs a stopOpacity`);
  }

  let heard = "";
  const hear = (text) => {
    heard += text;
  };

  /** iOS has no live regions: what appears or changes there must be said. */
  function checkSilence() {
    for (const [node] of isIos ? inside([...roots.values()].flat()) : []) {
      const texts = [...inside([node])].map(([{ props }]) => props.text).filter((text) => text?.trim());
      const silent =
        node.handle?.memoizedProps.accessibilityLiveRegion && texts.find((text) => !heard.includes(text));
      if (silent) host.find(`VoiceOver does not say “${silent}”`);
    }
  }

  const ANIMATION_MS = 400;
  const presented = new Map();

  function modalsIn(nodes) {
    const isModal = ({ type, props }) =>
      type === "RCTModalHostView" ? props.visible !== false : /modal/i.test(props.stackPresentation ?? "");
    return nodes
      .filter(([node]) => isModal(node))
      .map(([node, path]) => ({ ...node, parent: path.filter(isModal).at(-1)?.tag, isLeaving: false }));
  }

  /** On iOS whatever presents one modal refuses any other, for good, until the first one has left. */
  function followModals(modals) {
    for (const modal of presented.values()) {
      if (modal.isLeaving || modals.some(({ tag }) => tag === modal.tag)) continue;
      modal.isLeaving = true;
      later(() => leave(modal), modal.props.animationType === "none" ? 0 : ANIMATION_MS);
    }
    for (const modal of modals) {
      checkTurning(modal);
      if (presented.get(modal.tag)?.isLeaving === false) continue;
      const isInWay = ({ tag, parent }) => tag !== modal.tag && parent === modal.parent;
      const other = [...presented.values()].find(isInWay);
      if (isIos && other && modal.type === "RCTModalHostView") {
        const state = other.isLeaving ? "is only closing" : "is open";
        host.find(`${nameOf(modal)} cannot open: ${nameOf(other)} ${state}`);
      }
      presented.set(modal.tag, modal);
      later(() => dispatch(modal.handle, "topShow", {}), ANIMATION_MS);
    }
  }

  function checkTurning({ type, props }) {
    if (!isIos || type !== "RCTModalHostView" || props.supportedOrientations?.includes("landscape-left"))
      return;
    host.find("A modal turns the picture upright when the phone is held sideways");
  }

  function leave(modal) {
    if (presented.get(modal.tag) === modal) presented.delete(modal.tag);
    if (isIos) dispatch(modal.handle, "topDismiss", {});
  }

  function nameOf(modal) {
    const texts = [...inside([modal])].filter(([{ type }]) => type === "RCTText");
    return `“${texts.map(([node]) => textIn(node)).find(Boolean) ?? "a modal without text"}”`;
  }

  function completeRoot(root, nodes) {
    roots.set(root, nodes);
    host.noteChange();
    const all = [...inside(nodes)];
    tellLayouts(all);
    followModals(modalsIn(all));
    const card = all.find(([{ props }]) => props.stackPresentation === "modal");
    if (isIos && card) host.find("A screen opens as a card that a swipe closes");
  }

  /** A screen lies over the others of its stack. */
  const isHidden = (node, at, path) =>
    node.props.display === "none" ||
    (node.type === "RNSScreen" && node.props.activityState === 0) ||
    (path[at - 1]?.type === "RNSScreenStack" && path[at - 1].children.at(-1) !== node);

  /** The topmost view that says this. What lies over everything covers nothing else, but an open modal does. */
  function findView(label) {
    const nodes = [...inside([...roots.values()].flat())];
    const [modal] = modalsIn(nodes).slice(-1);
    const onTop = nodes.filter(([, path]) => path.some(({ type }) => type === "RNSFullWindowOverlay"));
    const says = (node) =>
      node.props.accessibilityLabel === label ||
      (/^RCT(Virtual)?Text$/.test(node.type) && textIn(node) === label);
    return (modal ? [...inside([modal]), ...onTop] : nodes)
      .filter(([node, path]) => ![...path, node].some(isHidden))
      .map(([node]) => node)
      .findLast(says);
  }

  /** What the app navigates with, as it gave it to the navigation; builds for learners show it nowhere else. */
  function navigation() {
    for (const [{ handle }] of inside([...roots.values()].flat())) {
      for (let fiber = handle; fiber; fiber = fiber.return) if (fiber.ref?.getRootState) return fiber.ref;
    }
  }

  function touch({ tag, handle }, type, isDown) {
    const at = { pageX: 50, pageY: 20, locationX: 5, locationY: 5, timestamp: now() };
    const finger = { ...at, identifier: 1, target: tag };
    const touches = isDown ? [finger] : [];
    dispatch(handle, type, { ...finger, touches, targetTouches: touches, changedTouches: [finger] });
  }

  Object.assign(host.side, { frameOf, hear, textIn });

  Object.assign(globalThis, {
    nativeFabricUIManager: module({
      createNode(tag, type, _root, props, handle) {
        const node = { tag, type, props: props ?? {}, handle, children: [] };
        checkGradient(node);
        return node;
      },
      cloneNode: (node) => change(node),
      cloneNodeWithNewChildren: (node, children = []) => change(node, undefined, children),
      cloneNodeWithNewProps: (node, props) => change(node, props),
      cloneNodeWithNewChildrenAndProps: (node, ...news) =>
        change(node, news.at(-1), news.length > 1 ? news[0] : []),
      createChildSet: () => [],
      appendChildToSet: (set, node) => void set.push(node),
      appendChild(parent, node) {
        parent.children.push(node);
        return parent;
      },
      completeRoot,
      registerEventHandler: (handler) => {
        dispatch = handler;
      },
      unstable_DefaultEventPriority: 32,
      unstable_DiscreteEventPriority: 2,
      unstable_ContinuousEventPriority: 8,
      unstable_IdleEventPriority: 268435456,
      unstable_getCurrentEventPriority: () => 32,
    }),
    phone: {
      checkSilence,
      navigation,
      /** A tutor calls while the app is in front. */
      ring: (inviteId) =>
        emitExpo("onDidReceiveNotification", {
          request: {
            identifier: inviteId,
            content: { title: "Jasmine", body: "A coffee?", data: { type: "voice_invite", inviteId } },
          },
        }),
      start: () =>
        callable.AppRegistry().runApplication("main", { rootTag: 11, initialProps: {}, fabric: true }),
      /** An alert that nobody expected is news. */
      closeAlerts() {
        for (const { text } of alerts.splice(0)) host.find(`An alert waits for an answer: ${text}`);
      },
      tap(label, text) {
        const answer = alerts.at(-1)?.answers.get(label);
        if (answer) later(answer);
        if (answer) alerts.pop();
        if (answer || alerts.length > 0) return Boolean(answer);
        const view = findView(label);
        if (!view) return false;
        later(() => touch(view, "topTouchStart", true));
        later(() => touch(view, "topTouchEnd", false), 60);
        if (text)
          later(() => dispatch(view.handle, "topChange", { target: view.tag, text, eventCount: 1 }), 90);
        return true;
      },
    },
  });
})();
